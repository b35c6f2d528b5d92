import { Code, ConnectError } from '@connectrpc/connect';
import type { CreateSorlaRequest } from '#generated/landing';
import { clock } from '../clock.ts';
import { accounts } from '../session/accounts.ts';
import { personFiles } from '../people/person-files.ts';
import { type Region, regionData } from '../region.ts';
import type { Person, School } from '../school.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { readToken } from '../tokens.ts';
import { withoutJoinCode } from './join-code.ts';

/** The last used ID. IDs aren't used again after a school was deleted. */
const foundings = regionData(() => ({ lastId: 100 }));

/** Creates a school with one person, who must have proved that the e-mail address is theirs. */
export function createSorla(
  region: Region,
  { creator, sorlaDetails, creatorUserCreds: { case: way, value } }: CreateSorlaRequest,
  codeFor: (email: string) => string,
): { readonly school: School; readonly owner: Person } {
  const { findByEmail, link, register } = accounts(region);
  const email = creator?.email.trim().toLowerCase() ?? '';
  const name = sorlaDetails?.name.trim() ?? '';
  const password = way === 'passwordCreds' ? value.password : '';
  const sso = way === 'ssoCreds' ? readToken(value.detachedSsoIdToken)?.sso : undefined;

  if (!creator?.firstName || !name || !sorlaDetails?.placeId) refuse('Something is missing');
  // With a password, the request needs the code that was sent to the address. Another identity
  // service confirms the address itself. If it keeps the address private, the client has already
  // checked the code.
  const isProven =
    way === 'passwordCreds'
      ? !!password && value.emailVerificationCode === codeFor(email)
      : !!sso && [email, ''].includes(sso.email.trim().toLowerCase());
  if (!email || !isProven) refuse('The e-mail address is not verified');
  if (findByEmail(email)) refuse('The e-mail address belongs to an account');

  const { firstName, lastName } = creator;
  const { school, owner } = foundSchool(region, name, { firstName, lastName, email });
  sorlaRecord(school).placeId = sorlaDetails.placeId;
  if (creator.phone) personFiles(school).change(owner, { phoneNumber: creator.phone });
  register(owner.hash, password);
  if (sso) link(owner.hash, `${sso.provider}:${sso.email}`);
  return { school, owner };
}

/** Creates a school whose only person is its owner, who has not registered yet. */
export function foundSchool(
  region: Region,
  name: string,
  founder: Pick<Person, 'firstName' | 'lastName' | 'email'>,
): { readonly school: School; readonly owner: Person } {
  const id = ++foundings(region).lastId;
  const now = clock.now();
  const owner: Person = {
    ...founder,
    hash: `owner-${id}`,
    role: 'OWNER',
    studentId: '',
    grade: '',
    birthdate: undefined,
    parentHashes: [],
    isRegistered: false,
    isArchived: false,
    isInactive: false,
    joined: now,
  };
  const school: School = {
    id,
    hash: `sorla-${id}`,
    seededName: name,
    region,
    isNew: true,
    seededAt: now,
    people: new Map([[owner.hash, owner]]),
  };
  region.schools.push(school);
  withoutJoinCode(school);
  return { school, owner };
}

function refuse(reason: string): never {
  throw new ConnectError(reason, Code.InvalidArgument);
}
