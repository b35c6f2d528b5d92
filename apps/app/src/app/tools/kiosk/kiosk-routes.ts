/*
 * Places the category selection and the two flows inside the kiosk's frame, and redirects unknown
 * paths to the selection. The guard is added to all three pages by one map, so a page added to
 * that list is covered as well.
 */
import { inject } from '@angular/core';
import { type CanActivateFn, Router, type Routes } from '@angular/router';
import { KioskCheckInComponent } from './check-in/kiosk-check-in-component.ts';
import { KioskHallPassComponent } from './hall-pass/kiosk-hall-pass-component.ts';
import { KioskCategorySelectorComponent } from './kiosk-category-selector-component.ts';
import { KIOSK_ROOT, KioskCategory } from './kiosk-category.ts';
import { KioskComponent } from './kiosk-component.ts';
import { KioskMessages } from './kiosk-messages.ts';
import { KioskService } from './kiosk-service.ts';

/** Neither Back nor a typed URL leaves kiosk mode. */
const keepInKioskMode: CanActivateFn = ({ routeConfig }) => {
  const kiosk = inject(KioskService);
  const category = kiosk.selectedCategory();
  // With 'hall-pass' chosen in kiosk mode, both the empty path and 'check-in' lead to
  // /kiosk/hall-pass. That path equals the category and passes, so the redirect cannot loop.
  // Before a category is chosen, every page is open.
  const isAllowed = !kiosk.isKioskMode() || !category || routeConfig?.path === category;
  return isAllowed || inject(Router).createUrlTree([KIOSK_ROOT, category]);
};

export default [
  {
    path: '',
    component: KioskComponent,
    title: KioskMessages.TITLE,
    children: [
      ...[
        { path: '', component: KioskCategorySelectorComponent },
        { path: KioskCategory.HALLPASS, component: KioskHallPassComponent },
        { path: KioskCategory.CHECKIN, component: KioskCheckInComponent },
      ].map(route => ({ ...route, canActivate: [keepInKioskMode] })),
      { path: '**', redirectTo: '' },
    ],
  },
] satisfies Routes;
