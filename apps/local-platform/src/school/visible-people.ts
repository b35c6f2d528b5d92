import { Permission } from '#domain/role';
import { permissionsOf } from '../caller.ts';
import type { Person, School } from '../school.ts';

/** Whom a person may see and administer: everybody, or those of their own school in a district. */
export function visiblePeople({ people }: School, caller: Person): Person[] {
  const all = [...people.values()];
  const groups = caller.parentGroup ?? [];
  const seesAll = permissionsOf(caller).includes(Permission.GROUP_ALLOW_ANY_PARENT_GROUP);
  if (seesAll || !groups.length) return all;
  return all.filter(({ parentGroup }) => parentGroup?.some(group => groups.includes(group)));
}
