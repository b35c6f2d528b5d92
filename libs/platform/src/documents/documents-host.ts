import { InjectionToken } from '@angular/core';

/** The host from which the local platform serves documents. */
export const DOCUMENTS_HOST = new InjectionToken<string>('documents host');
