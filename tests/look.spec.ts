// Walks every screen and popup: each file in `screens` holds the rows of one area.
import { globSync } from 'node:fs';
import { basename } from 'node:path';
import { walk } from './look.ts';

for (const file of globSync('*.screens.ts', { cwd: `${import.meta.dirname}/screens` }).sort()) {
  walk(basename(file, '.screens.ts'), (await import(`./screens/${file}`)).default);
}
