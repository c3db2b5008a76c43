import { Pipe, type PipeTransform } from '@angular/core';
import type { Role } from '../type/role';
import { visibleVersion } from '../utils/visible-version';

@Pipe({ name: 'version' })
export class VersionPipe implements PipeTransform {
  transform(version: string, role: Role | string | null | undefined): string {
    return visibleVersion(version, role);
  }
}
