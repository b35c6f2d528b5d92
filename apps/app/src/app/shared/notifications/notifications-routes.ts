import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { pageRoute } from '#app/session/page-route.ts';

export const BROADCAST_ROUTES: Routes = [
  pageRoute({
    path: 'broadcast',
    outlet: OverlayOutlet.OVERLAY,
    accessRestrictions: { permissions: { atLeastOne: [Permission.APP_BROADCAST_SEND] } },
    loadComponent: () => import('./broadcast/broadcast-alert-dialog-component.ts'),
  }),
];
