/*
 * Collects addresses for trying out the seeded schools, as lines of text that are ready to print.
 * Each school's people are reduced to the first suitable one of each kind.
 */
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { joinCode } from '../landing/join-code.ts';
import { seedRegions } from '../seed/seed-regions.ts';
import { DISTRICT_MANAGER_OF_THREE, smallSorlaOf } from '../seed/small-sorlas.ts';

/**
 * Returns lines with e-mail addresses for signing in: one for each role, and one for each school.
 */
export function demoAccounts(): string[] {
  const lines = seedRegions().flatMap(({ country, schools }) =>
    schools.flatMap(school => {
      if (smallSorlaOf(school)) return [];
      const { seededName: name, people } = school;
      const isMain = country === 'USA' && name === schools[0]?.seededName;
      const kinds = new Map<string, string>();
      for (const { hash, email, isRegistered, role } of people.values()) {
        // Somebody in two schools of the region counts as a kind of their own, so a teacher there
        // doesn't take the place of a teacher with one school.
        const isInSeveral = schools.filter(one => one.people.has(hash)).length > 1;
        const kind = roleFromType(role).name + (isInSeveral ? ' (several)' : '');
        // The main school shows all kinds of registered people, the others only their owners.
        const isWanted = isRegistered && (isMain || role === 'OWNER');
        if (isWanted && !kinds.has(kind)) kinds.set(kind, email);
      }
      return [
        `  ${name} (${country}), join code ${joinCode(school)}`,
        ...[...kinds].map(([kind, email]) => `    ${kind.padEnd(22)}${email}`),
      ];
    }),
  );
  return [...lines, `  District manager of three Sorlas: ${DISTRICT_MANAGER_OF_THREE.email}`];
}
