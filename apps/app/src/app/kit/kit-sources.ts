import type { Provider } from '@angular/core';
import { AccountChecks } from '#ui/source/account-checks.ts';
import { CATEGORIES } from '#ui/source/categories.ts';
import { FileUploader } from '#ui/source/file-uploader.ts';
import { type FoundPerson, PeopleSearch } from '#ui/source/people-search.ts';
import { RESTRICTION_SOURCE, type RestrictionSource } from '#ui/source/restriction-source.ts';
import { USER_LISTS } from '#ui/source/user-lists.ts';
import { UserListFilterService } from '#ui/user-list/user-list-filter-service.ts';

const people: FoundPerson[] = ['Amara Okonkwo', 'Jonas Kowalczyk', 'Kofi Mensah', 'Mei Tanaka'].map(
  displayName => {
    // The defaults satisfy the type checker for a missing part. The first name doubles as hash, so
    // two people must not share one.
    const [firstName = '', lastName = ''] = displayName.split(' ');
    return {
      hash: firstName,
      displayName,
      firstName,
      lastName,
      role: 'STUDENT',
      badgeIconUrl: 'assets/roles/student.svg',
    };
  },
);

const restrictions: RestrictionSource = {
  // Labels are made from the kind asked for: 'grades' gives 'grades 1' to 'grades 3' with the
  // string values '1' to '3'.
  options: kind =>
    Promise.resolve(
      [1, 2, 3].map(number => ({ label: `${kind} ${number}`, value: String(number) })),
    ),
  people: () => Promise.resolve({ memberCount: 3 }),
  editPeople: () => Promise.resolve(undefined),
};

const lists = ['Homeroom 7B', 'Chess club', 'Orchestra trip'].map((title, index) => ({
  id: index + 1,
  title,
  currentTerm: true,
}));
const categories = ['Clubs', 'Sports', 'Arts'].map((name, index) => ({
  id: index + 1,
  name,
  type: 'SORLA_GROUP',
}));

/** The data of a small school, for fields that need some. */
export const KIT_SOURCES: Provider[] = [
  {
    provide: PeopleSearch,
    useValue: {
      // Matches any part of the name regardless of case: 'ko' finds Okonkwo, Kowalczyk and Kofi,
      // and an empty text finds all four people.
      searchPeople: text =>
        Promise.resolve(
          people.filter(({ displayName }) =>
            displayName.toLowerCase().includes(text.toLowerCase()),
          ),
        ),
      // Results follow the order of people rather than that of the hashes, and unknown hashes are
      // left out.
      getPeopleDetails: hashes =>
        Promise.resolve(people.filter(({ hash }) => hashes.includes(hash))),
    } satisfies PeopleSearch,
  },
  {
    provide: AccountChecks,
    useValue: {
      isEmailUnique: email => Promise.resolve(!email.startsWith('taken')),
      // The pin is compared as a number; 1234 is the single value reported as in use.
      isPinUnique: pin => Promise.resolve(pin !== 1234),
    } satisfies AccountChecks,
  },
  {
    provide: FileUploader,
    useValue: {
      // The object URL points at the file inside the browser, so it stops working once the page is
      // gone.
      uploadFile: file => Promise.resolve(URL.createObjectURL(file)),
    } satisfies FileUploader,
  },
  { provide: RESTRICTION_SOURCE, useValue: restrictions },
  { provide: CATEGORIES, useValue: () => Promise.resolve(categories) },
  { provide: USER_LISTS, useValue: () => Promise.resolve(lists) },
  UserListFilterService,
];
