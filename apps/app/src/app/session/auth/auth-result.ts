import { SessionMessages } from '#app/session/session-messages.ts';

/** The result of a sign-in. The call rejects only if there was no answer. */
export type AuthResult =
  | {
      readonly success: true;
      readonly personName: string;
      readonly sorlaName: string;
      readonly sorlaLogo: string;
    }
  | { readonly success: false; readonly reason: string; readonly hash: string };

/** The hash of a failure that happened after the account had been created. */
export const NOT_SIGNED_IN = 'NOT_SIGNED_IN';

export function failure({ message = '', hash = '' } = {}): AuthResult {
  return { success: false, reason: message || SessionMessages.UNKNOWN_ERROR, hash };
}
