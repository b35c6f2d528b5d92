import type { PeopleSelectorPerson } from '#app/shared/people-selector/people-selector-person.ts';
import type { MyClassStudent } from './my-class-types.ts';

/** The student as the dialogs about check-ins show them. */
export const toSelectorPerson = ({
  personHash,
  firstName,
  lastName,
  studentId,
  profileImageUrl,
  filename,
}: MyClassStudent): PeopleSelectorPerson => ({
  personHash,
  displayName: `${firstName} ${lastName}`,
  studentId,
  profileImageUrl,
  profilePicture: filename,
});
