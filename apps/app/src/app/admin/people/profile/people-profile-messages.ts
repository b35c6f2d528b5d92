/*
 * Holds the texts of the profile, sharing the wording of `ARCHIVED` with the person form.
 */
import { PersonFormMessages } from '../person-form/person-form-messages.ts';

export const PeopleProfileMessages = {
  PEOPLE: 'People',
  PROFILE: 'Profile',
  ARCHIVED: PersonFormMessages.ARCHIVED,
  ERROR: 'Error fetching profile info',
  EMAIL: 'Email',
  PARENT_EMAIL: 'Parent email',
  EDIT: 'Edit',
} as const;
