import { InjectionToken } from '@angular/core';
import type { Category } from '#generated/category';

/** Returns the categories of all types. The application provides it. */
export const CATEGORIES = new InjectionToken<() => Promise<readonly Category[]>>('CATEGORIES');
