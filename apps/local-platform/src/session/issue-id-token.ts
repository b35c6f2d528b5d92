import { clock } from '../clock.ts';
import { type Region, schoolOf } from '../region.ts';
import { permissionsOf } from '../roles/permissions-of.ts';
import type { Person } from '../school.ts';
import { writeToken } from '../tokens.ts';

/**
 * Returns a token with the person's current permissions in their open school. `lifetime` is in
 * milliseconds.
 */
export function issueIdToken(region: Region, person: Person, lifetime: number): string {
  const { hash, firstName, lastName, role } = person;
  const school = schoolOf(region, hash);
  const now = clock.now().getTime() / 1000;
  return writeToken({
    country: region.country,
    auth_time: now,
    iat: now,
    exp: now + lifetime / 1000,
    sorla: {
      person: { personHash: hash, displayName: `${firstName} ${lastName}` },
      perms: school ? permissionsOf(school, person) : [],
      role,
    },
  });
}
