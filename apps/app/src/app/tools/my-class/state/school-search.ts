import { type Signal, debounced, inject, resource } from '@angular/core';
import { PeopleFacade } from '#app/shared/people-data/people-facade.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import type { MyClassStudent } from './my-class-types.ts';

const PAUSE = 300;
const STUDENTS: readonly string[] = [
  SorlaRoleType.STUDENT,
  SorlaRoleType.STUDENT_LEADER,
  SorlaRoleType.READ_ONLY,
];

/** Searches all students of the school for `text`. An empty text searches nothing. */
export function searchSchool(text: Signal<string>) {
  const people = inject(PeopleFacade);
  const settled = debounced(text, PAUSE);

  return resource({
    // Clears the results for an earlier text while somebody is still typing.
    params: () => (settled.value() === text() && text()) || undefined,
    loader: async ({ params }): Promise<MyClassStudent[]> =>
      (await people.makePeopleSearchRequest(params))
        .filter(({ roleType, archived }) => STUDENTS.includes(roleType) && !archived)
        .map(({ personHash, firstName, lastName, profileImageUrl, studentId, filename }) => ({
          personHash,
          firstName,
          lastName,
          profileImageUrl,
          studentId,
          filename,
          listTypeOrigin: 'userlist',
        })),
  });
}
