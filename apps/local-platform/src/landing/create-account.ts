/*
 * Turns an invitation into an account with a password, a linked identity of another service, or
 * both. The invitation is a reset token, the join code of a school, or a PIN together with an
 * e-mail address. `findInvited` resolves it to the hash of a person, and for a join code it first
 * adds that person to the school. `createAccount` then registers the hash and returns the member.
 */
import { randomUUID } from 'node:crypto';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import type { CreateAccountRequest } from '#generated/login';
import { clock } from '../clock.ts';
import { accounts } from '../session/accounts.ts';
import { storePerson } from '../people/people-events.ts';
import { personFiles } from '../people/person-files.ts';
import { type Member, type Region, memberOf } from '../region.ts';
import type { Person } from '../school.ts';
import { schoolWithCode } from './join-code.ts';
import { roleSettings } from '../roles/roles.ts';
import { readToken } from '../tokens.ts';

/** Creates an account for a person who has an invitation. Returns undefined for everybody else. */
export function createAccount(region: Region, request: CreateAccountRequest): Member | undefined {
  const { link, register, spendResetToken } = accounts(region);
  const { choice, password, detachedSsoIdToken } = request;
  const { sso } = readToken(detachedSsoIdToken) ?? {};
  // This check has to precede `findInvited`, which stores a new person for a join code. Otherwise
  // a request without credentials would leave a person without an account.
  if (!password && !sso) return undefined;

  const hash = findInvited(region, request);
  if (!hash) return undefined;
  // The token is spent only once it has led to a person.
  if (choice.case === 'resetToken') spendResetToken(choice.value);
  register(hash, password);
  if (sso) link(hash, `${sso.provider}:${sso.email}`);
  return memberOf(region, hash);
}

function findInvited(region: Region, request: CreateAccountRequest): string | undefined {
  const { findByEmail, findByPin, findByResetToken, isRegistered } = accounts(region);
  const { choice, email } = request;
  if (choice.case === 'resetToken') return findByResetToken(choice.value);
  if (choice.case === 'sorlaInviteCode') return join(region, choice.value, request);
  const hash = findByPin(choice.value ?? '');
  // A PIN isn't enough by itself: the e-mail address must lead to the same person. Whoever is
  // registered already is refused, so a PIN can't replace the password of an existing account.
  return hash && hash === findByEmail(email) && !isRegistered(hash) ? hash : undefined;
}

/**
 * Adds a person to the school with this code. They may choose from the roles that the school allows
 * for that.
 */
function join(region: Region, code: string, request: CreateAccountRequest): string | undefined {
  const { email, firstName, lastName, grade, phoneNumber, roleType } = request;
  const school = schoolWithCode(region, code);
  // The cast checks nothing at runtime. A role that the settings of the school don't contain is
  // refused by the `?.` in the next condition.
  const role = (roleType || 'STUDENT') as SorlaRoleType;
  if (!school || !roleSettings(school)[role]?.joinViaCode) return undefined;
  if (!email || accounts(region).findByEmail(email)) return undefined;
  const person: Person = {
    hash: randomUUID(),
    firstName,
    lastName,
    role,
    email: email.trim().toLowerCase(),
    studentId: '',
    grade,
    birthdate: undefined,
    parentHashes: [],
    isRegistered: false,
    isArchived: false,
    isInactive: false,
    joined: clock.now(),
  };
  storePerson(school, person);
  if (phoneNumber) personFiles(school).change(person, { phoneNumber });
  return person.hash;
}
