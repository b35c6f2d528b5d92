import { InjectionToken, signal } from '@angular/core';
import type { Routes } from '@angular/router';

/** The routes inside the frame, once the frame has loaded them. */
export const MODULE_ROUTES = new InjectionToken('module routes', {
  providedIn: 'root',
  factory: () => signal<Routes>([]),
});
