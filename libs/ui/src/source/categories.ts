import { InjectionToken } from '@angular/core';
import type { Category } from '#generated/category';

/** Finds the categories of all types; the app provides it. */
export const CATEGORIES = new InjectionToken<() => Promise<readonly Category[]>>('CATEGORIES');
