import type { Provider } from '@angular/core';
import {
  AccountChecks,
  FileUploader,
  type FoundPerson,
  PeopleSearch,
  RESTRICTION_SOURCE,
  type RestrictionSource,
} from '#ui/source';

const people: FoundPerson[] = ['Amara Okonkwo', 'Jonas Kowalczyk', 'Kofi Mensah', 'Mei Tanaka'].map(
  displayName => {
    const [firstName = '', lastName = ''] = displayName.split(' ');
    return {
      hash: firstName,
      displayName,
      firstName,
      lastName,
      badgeIconUrl: 'assets/roles/student.svg',
    };
  },
);

const restrictions: RestrictionSource = {
  options: kind =>
    Promise.resolve(
      [1, 2, 3].map(number => ({ label: `${kind} ${number}`, value: String(number) })),
    ),
  editPeople: () => Promise.resolve(undefined),
};

/** A small school that answers the fields which ask one. */
export const KIT_SOURCES: Provider[] = [
  {
    provide: PeopleSearch,
    useValue: {
      searchPeople: text =>
        Promise.resolve(
          people.filter(({ displayName }) =>
            displayName.toLowerCase().includes(text.toLowerCase()),
          ),
        ),
      getPeopleDetails: hashes =>
        Promise.resolve(people.filter(({ hash }) => hashes.includes(hash))),
    } satisfies PeopleSearch,
  },
  {
    provide: AccountChecks,
    useValue: {
      isEmailUnique: email => Promise.resolve(!email.startsWith('taken')),
      isPinUnique: pin => Promise.resolve(pin !== 1234),
    } satisfies AccountChecks,
  },
  {
    provide: FileUploader,
    useValue: {
      uploadFile: file => Promise.resolve(URL.createObjectURL(file)),
    } satisfies FileUploader,
  },
  { provide: RESTRICTION_SOURCE, useValue: restrictions },
];
