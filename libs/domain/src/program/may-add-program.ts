import type { Actor } from '../role/actor.ts';
import { Permission } from '../role/permission.ts';

/** Whether a person may add a program to their Sorla. The program names the roles that may. */
export const mayAddProgram = (actor: Actor, permittedRoleTypes: readonly string[]): boolean =>
  actor.has(Permission.SORLA_PROGRAMS_MANAGE) &&
  permittedRoleTypes.some(roleType => roleType === actor.role);
