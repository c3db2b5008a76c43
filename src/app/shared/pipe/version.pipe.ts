/*
 * Lets templates call visibleVersion; being pure, it runs again only when the version or the role
 * changes.
 */
import { Pipe, type PipeTransform } from '@angular/core';
import type { Role } from '@shared/type/role';
import { visibleVersion } from '@shared/format/visible-version';

@Pipe({ name: 'version' })
export class VersionPipe implements PipeTransform {
  transform(version: string, role: Role | string | null | undefined): string {
    return visibleVersion(version, role);
  }
}
