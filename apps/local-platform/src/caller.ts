import {
  Code,
  ConnectError,
  type HandlerContext,
  type Interceptor,
  createContextKey,
} from '@connectrpc/connect';
import type { Permission } from '#domain/role/permission.ts';
import { TokenStatus } from '#domain/token/token-status.ts';
import { clock } from './clock.ts';
import { type Member, type Region, mayWork, memberOf } from './region.ts';
import { hasPermission } from './roles/permissions-of.ts';
import type { Person, School } from './school.ts';
import { readToken } from './tokens.ts';

/** The person who makes a call, and the school in which they work now. */
const CALLER = createContextKey<Member | undefined>(undefined);

/**
 * Who may make a call: everybody, everybody who is signed in, or people with one of the
 * permissions.
 */
export type Access = 'open' | 'signed in' | readonly [Permission, ...Permission[]];

/** Returns the person for whom an ID token was issued, if the token is valid in this region. */
export function findCaller(region: Region, token: string): Member | undefined {
  const { sorla, exp = 0, country } = readToken(token) ?? {};
  const hash = sorla?.person.personHash ?? '';
  const member = memberOf(region, hash);
  const isValid = country === region.country && exp * 1000 > clock.now().getTime();
  // Somebody who has to leave their open school must not go on writing in another one unawares. The next sign-in or
  // page load opens that.
  const isOpen = member?.school === (region.openSchools.get(hash) ?? member?.school);
  return isValid && isOpen ? member : undefined;
}

/** Identifies the caller, and adds the state of their ID token to every answer. */
export function identifyCaller(region: Region): Interceptor {
  return next => async request => {
    const token = request.header.get('token');
    const caller = findCaller(region, token ?? '');
    request.contextValues.set(CALLER, caller);

    const status = String(caller ? TokenStatus.VALID : TokenStatus.EXPIRED);
    try {
      const response = await next(request);
      if (token) response.header.set('sl-status', status);
      return response;
    } catch (reason) {
      if (!(reason instanceof ConnectError)) console.error(reason);
      const error = ConnectError.from(reason);
      if (token) error.metadata.set('sl-status', status);
      throw error;
    }
  };
}

/**
 * Throws if the caller may not make the call. A live list stays open for hours, so this checks the
 * person as they are now: they may have left meanwhile or got another role.
 */
export function admit({ values }: HandlerContext, access: Access): void {
  if (access === 'open') return;
  const caller = values.get(CALLER);
  const person = caller?.school.people.get(caller.person.hash);
  if (!person || !mayWork(person))
    throw new ConnectError('Nobody is signed in', Code.Unauthenticated);
  if (access === 'signed in') return;
  if (!hasPermission(caller!.school, person, ...access)) {
    throw new ConnectError('You may not do this', Code.PermissionDenied);
  }
}

/** Returns the caller. There is one in every call whose access isn't "open". */
export const callerOf = ({ values }: HandlerContext): Person => values.get(CALLER)!.person;

/** The school in which the caller works now. */
export const schoolOfCaller = ({ values }: HandlerContext): School | undefined =>
  values.get(CALLER)?.school;
