/*
 * Lists the overlays for editing and viewing a banner, and adds the super admin restriction to all
 * of them in one place. The parameter names must match the components' inputs, such as hash in the
 * quick view.
 */
import type { Routes } from '@angular/router';
import { pageRoute } from '#app/session/page-route.ts';
import { SUPER_ADMIN_ACCESS } from '../super-admin-access.ts';
import { SlAdminBannerQuickViewComponent } from './sl-admin-banner-quick-view-component.ts';
import { SlBannerEditorComponent } from './sl-banner-editor-component.ts';

export default [
  { path: 'editor', component: SlBannerEditorComponent },
  { path: 'editor/:bannerHash', component: SlBannerEditorComponent },
  { path: 'view/:hash', component: SlAdminBannerQuickViewComponent },
].map(route => pageRoute({ ...route, accessRestrictions: SUPER_ADMIN_ACCESS })) satisfies Routes;
