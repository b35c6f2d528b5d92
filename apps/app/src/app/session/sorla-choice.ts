import { InjectionToken } from '@angular/core';

/**
 * Asks people who belong to several Sorlas in which one they want to work. Resolves when that Sorla
 * has loaded.
 */
export const SORLA_CHOICE = new InjectionToken<() => Promise<unknown>>('SORLA_CHOICE');
