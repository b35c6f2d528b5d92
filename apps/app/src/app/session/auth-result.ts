import { SessionMessages } from './session-messages.ts';

/** How a sign-in went. Only a call that got no answer rejects. */
export type AuthResult =
  | {
      readonly success: true;
      readonly personName: string;
      readonly sorlaName: string;
      readonly sorlaLogo: string;
    }
  | { readonly success: false; readonly reason: string; readonly hash: string };

export function failure({ message = '', hash = '' } = {}): AuthResult {
  return { success: false, reason: message || SessionMessages.UNKNOWN_ERROR, hash };
}
