import type { Routes } from '@angular/router';

/** The modules, pages and overlays of this area. A route with an icon appears in the navigation. */
export const COMMUNITY_ROUTES: Routes = [];
