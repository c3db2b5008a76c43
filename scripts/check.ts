// Checks all that needs neither a build nor a browser.
import { checkSources, runUnitTests, tellResult } from './checks.ts';

await checkSources();
await runUnitTests();
tellResult();
