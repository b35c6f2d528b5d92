import { InjectionToken } from '@angular/core';

/** Signs the user out after asking about unsaved changes, and leads to the sign-in page. The app provides it. */
export const SIGN_IN_AGAIN = new InjectionToken<() => Promise<void>>('SIGN_IN_AGAIN');
