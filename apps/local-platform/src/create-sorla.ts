/*
 * Turns a request from the landing page into a new school with its owner and their account. The
 * input is normalised first, then every check runs, and only after that is anything added to the
 * region. A refused request therefore leaves no half-made school behind.
 */
import { EventEmitter } from 'node:events';
import { Code, ConnectError } from '@connectrpc/connect';
import type { CreateSorlaRequest } from '#generated/landing';
import { accounts } from './accounts.ts';
import type { Region } from './region.ts';
import type { Person, School } from './school.ts';
import { readToken } from './tokens.ts';

/** Founds a school with one person in it: whoever proves that the e-mail address is theirs. */
export function createSorla(
  region: Region,
  { creator, sorlaDetails, creatorUserCreds: { case: way, value } }: CreateSorlaRequest,
  codeFor: (email: string) => string,
): { readonly school: School; readonly owner: Person } {
  const { accountOf, findByEmail, register } = accounts(region);
  // Trimmed and in lower case, so that the code, the search for an existing account and the stored
  // owner all use the same spelling.
  const email = creator?.email.trim().toLowerCase() ?? '';
  const name = sorlaDetails?.name.trim() ?? '';
  const password = way === 'passwordCreds' ? value.password : '';
  // Only one of the two ways is filled in. The password stays empty for single sign-on, and the
  // identity stays undefined for a password.
  const sso = way === 'ssoCreds' ? readToken(value.detachedSsoIdToken)?.sso : undefined;

  if (!creator?.firstName || !name || !sorlaDetails?.placeId) refuse('Something is missing');
  // Whoever came without an address has shown a code for theirs.
  const isProven =
    way === 'passwordCreds'
      ? !!password && value.emailVerificationCode === codeFor(email)
      : !!sso && [email, ''].includes(sso.email);
  if (!email || !isProven) refuse('The e-mail address is not verified');
  if (findByEmail(email)) refuse('The e-mail address belongs to an account');

  const now = new Date();
  const owner: Person = {
    hash: `owner-${region.schools.length}`,
    firstName: creator.firstName,
    lastName: creator.lastName,
    role: 'OWNER',
    email,
    studentId: '',
    grade: '',
    birthdate: now,
    parentHashes: [],
    isRegistered: false,
    isArchived: false,
    joined: now,
  };
  // The number of existing schools gives the id and the hashes, so they must be built before the
  // push. With two schools in the region, the next gets id 102, sorla-2 and owner-2. A listener
  // limit of 0 turns off the emitter's warning about many listeners.
  const school: School = {
    id: 100 + region.schools.length,
    hash: `sorla-${region.schools.length}`,
    name,
    region,
    now,
    people: new Map([[owner.hash, owner]]),
    changes: new EventEmitter().setMaxListeners(0),
  };
  region.schools.push(school);
  register(owner, password);
  if (sso) accountOf(owner.hash).identities.add(`${sso.provider}:${sso.email}`);
  return { school, owner };
}

/**
 * The return type never lets the compiler treat the checked values as present after each call.
 */
function refuse(reason: string): never {
  throw new ConnectError(reason, Code.InvalidArgument);
}
