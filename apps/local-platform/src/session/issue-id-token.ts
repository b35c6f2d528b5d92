/*
 * Turns a member of a school into a signed token payload with their role and permissions at the
 * time of the call.
 */
import { clock } from '../clock.ts';
import type { Member } from '../region.ts';
import { permissionsOf } from '../roles/permissions-of.ts';
import { writeToken } from '../tokens.ts';

/** Returns a token with the person's current permissions. `lifetime` is in milliseconds. */
export function issueIdToken({ school, person }: Member, lifetime: number): string {
  const { hash, firstName, lastName, role } = person;
  // Tokens count in seconds, the clock in milliseconds: a `lifetime` of 3,600,000 puts `exp` 3600
  // after `iat`.
  const now = clock.now().getTime() / 1000;
  return writeToken({
    country: school.region.country,
    auth_time: now,
    iat: now,
    exp: now + lifetime / 1000,
    sorla: {
      person: { personHash: hash, displayName: `${firstName} ${lastName}` },
      perms: permissionsOf(school, person),
      role,
    },
  });
}
