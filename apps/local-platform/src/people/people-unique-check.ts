/*
 * Tells whether an email address or a PIN is still free, by searching the accounts of the whole
 * region instead of one school's.
 */
import { PeopleUniqueCheck } from '#generated/services/people_unique_check';
import { accounts } from '../session/accounts.ts';
import { platformService } from '../platform-service.ts';

const access = { emailUnique: 'open', pinUnique: 'signed in' } as const;

export const peopleUniqueCheck = platformService(PeopleUniqueCheck, access, ({ region }) => ({
  emailUnique: ({ emailAddress }) => ({ unique: !accounts(region).findByEmail(emailAddress) }),
  pinUnique: ({ pin }) => ({ unique: !accounts(region).findByPin(String(pin)) }),
}));
