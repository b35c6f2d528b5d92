/*
 * Runs the collection search and converts its rows into people the selector can show, a part at a
 * time.
 */
import { inject } from '@angular/core';
import { toRoleType } from '#domain/role-catalogue/role-from-type.ts';
import { eachInSteps } from '#domain/steps/each-in-steps.ts';
import { inParts } from '#domain/steps/in-parts.ts';
import type { PersonRow } from '#app/shared/people-data/person-row.ts';
import { PsCollectionSearchImplService } from '#app/shared/people-data/ps-collection-search-impl-service.ts';
import type { CollectionSearch } from '../people-selector-form.ts';
import { PeopleSelectorMessages } from '../people-selector-messages.ts';
import type { PeopleSelectorPerson } from '../people-selector-person.ts';

/**
 * Has to be called in an injection context; the returned function can run at any time later.
 */
export function injectCollectionSearch(): CollectionSearch {
  const search = inject(PsCollectionSearchImplService);
  return async (...request) => {
    const people: PeopleSelectorPerson[] = [];
    // The request is passed on unchanged. The caller gets the array only after the last part, and
    // a failed search rejects instead of returning some of the people.
    await eachInSteps(inParts(await search.collectionSearch(...request)), part => {
      people.push(...part.map(toSelectorPerson));
    });
    return people;
  };
}

/**
 * Archived people stay in the result but are disabled and carry a status. For others the spread
 * adds neither key.
 */
const toSelectorPerson = (row: PersonRow): PeopleSelectorPerson => ({
  personHash: row.personHash,
  displayName: row.displayName,
  fullName: `${row.firstName} ${row.lastName}`,
  studentId: row.studentId,
  grade: row.grade,
  email: row.email,
  badge: row.badgeRoleName,
  role: toRoleType(row.role),
  profileImageUrl: row.profileImageUrl,
  profilePicture: row.filename,
  school: row.schoolName,
  ...(row.archived && { status: PeopleSelectorMessages.ARCHIVED, disabled: true }),
});
