import {
  createActionGroup,
  createFeature,
  createReducer,
  emptyProps,
  on,
  props,
} from '@ngrx/store';
import { type AuthPerson, fromPersonMinimalProto } from '#domain/person/person-minimal.ts';
import type { IdTokenClaims } from '#domain/token/id-token-claims.ts';
import type { SsoProviderInfo } from '#platform/identity/sso-sign-in.ts';

/** The page that a signed-out user wanted to open. */
export interface PreAuthRoute {
  readonly preAuthUrl: string;
  /** Set if only this person may be led there. */
  readonly preAuthPerson?: string;
}

interface AuthState extends Required<PreAuthRoute> {
  readonly authTokenPayload: IdTokenClaims | undefined;
  readonly authPerson: AuthPerson | undefined;
  readonly authResponse: AuthResponse | undefined;
  /** Somebody who came from another service and has no account yet. */
  readonly detachedSsoProviderInfo: SsoProviderInfo | undefined;
  /** The signed-in person as described by another service that they are linked to. */
  readonly linkedSsoProviderInfo: SsoProviderInfo | undefined;
}

/** Facts that only the answer to a sign-in contains. */
interface AuthResponse {
  /** Whether the person wants to receive direct messages. */
  readonly dmPersonalPreference: boolean;
  /** Whether direct messages are switched off for the account. */
  readonly dmDisabled: boolean;
  /** The first-use screens that the person has seen. */
  readonly ftueScreens: readonly string[];
  /** Whether the person may be asked to rate the application. */
  readonly showRateApp: boolean;
}

export const AuthActions = createActionGroup({
  source: 'Auth',
  events: {
    'set pre auth route': props<PreAuthRoute>(),
    'updated auth token': props<{ sorla: IdTokenClaims }>(),
    'updated auth person': props<{ authPerson: AuthPerson }>(),
    'Auth success': props<{ authResponse: AuthResponse }>(),
    'Update DM personal preference': props<{ dmPersonalPreference: boolean }>(),
    'sso linked': props<{ ssoProviderInfo: SsoProviderInfo }>(),
    'sso detached': props<{ ssoProviderInfo: SsoProviderInfo | undefined }>(),
    /** The start-up has restored a stored session. */
    restored: emptyProps(),
    cleared: emptyProps(),
  },
});

const signedOut: AuthState = {
  preAuthUrl: '',
  preAuthPerson: '',
  authTokenPayload: undefined,
  authPerson: undefined,
  authResponse: undefined,
  detachedSsoProviderInfo: undefined,
  linkedSsoProviderInfo: undefined,
};

/**
 * The person as described by the token. The rest arrives with the backend's answer, which may take
 * a while.
 */
const personOf = ({ person }: IdTokenClaims): AuthPerson => ({
  ...fromPersonMinimalProto(person),
  email: '',
  loginCount: 0,
  dateCreated: undefined,
});

export const authFeature = createFeature({
  name: 'auth',
  reducer: createReducer(
    signedOut,
    on(AuthActions.setPreAuthRoute, (state, { preAuthUrl, preAuthPerson = '' }) => ({
      ...state,
      preAuthUrl,
      preAuthPerson,
    })),
    on(AuthActions.updatedAuthToken, (state, { sorla }) => {
      const former = state.authTokenPayload;
      const isRenewed = former?.person.personHash === sorla.person.personHash;
      return {
        ...state,
        // A renewed token without permissions doesn't change them.
        authTokenPayload: isRenewed ? { ...sorla, perms: sorla.perms ?? former.perms } : sorla,
        authPerson: state.authPerson ?? personOf(sorla),
      };
    }),
    on(AuthActions.updatedAuthPerson, (state, { authPerson }) => ({ ...state, authPerson })),
    on(AuthActions.authSuccess, (state, { authResponse }) => ({
      ...state,
      authResponse,
      detachedSsoProviderInfo: undefined,
    })),
    on(AuthActions.updateDMPersonalPreference, (state, { dmPersonalPreference }) => ({
      ...state,
      authResponse: state.authResponse && { ...state.authResponse, dmPersonalPreference },
    })),
    on(AuthActions.ssoLinked, (state, { ssoProviderInfo }) => ({
      ...state,
      linkedSsoProviderInfo: ssoProviderInfo,
    })),
    on(AuthActions.ssoDetached, (state, { ssoProviderInfo }) => ({
      ...state,
      detachedSsoProviderInfo: ssoProviderInfo,
    })),
    on(AuthActions.cleared, () => signedOut),
  ),
});
