import { SessionMessages } from '#app/session/session-messages.ts';

/** How a sign-in went. Only a call that got no answer rejects. */
export type AuthResult =
  | {
      readonly success: true;
      readonly personName: string;
      readonly sorlaName: string;
      readonly sorlaLogo: string;
    }
  | { readonly success: false; readonly reason: string; readonly hash: string };

/** The hash of a failure that came after the account was created. */
export const NOT_SIGNED_IN = 'NOT_SIGNED_IN';

export function failure({ message = '', hash = '' } = {}): AuthResult {
  return { success: false, reason: message || SessionMessages.UNKNOWN_ERROR, hash };
}
