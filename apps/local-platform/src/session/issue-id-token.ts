import { permissionsOf } from '../caller.ts';
import type { Region } from '../region.ts';
import type { Person } from '../school.ts';
import { writeToken } from '../tokens.ts';

/** Vouches for a person, who may do what their role allows now, for that many milliseconds. */
export function issueIdToken(region: Region, person: Person, lifetime: number): string {
  const { hash, firstName, lastName, role } = person;
  return writeToken({
    country: region.country,
    expires: Date.now() + lifetime,
    sorla: {
      person: { personHash: hash, displayName: `${firstName} ${lastName}` },
      perms: permissionsOf(person),
      role,
    },
  });
}
