/*
 * Declares the messaging routes, with each component loaded on demand. The conversation list goes
 * to the primary outlet, while a conversation, its people and the form for a new one open in the
 * overlay outlet. Both top entries share one path but differ in outlet, so the list can stay
 * visible below an overlay.
 */
import type { Routes } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { pageRoute } from '#app/session/page-route.ts';

/**
 * Both conversation routes load this component. The verbose one adds a permission check and asks
 * for author names inside the messages.
 */
const conversation = () => import('./conversation/dm-conversation-component.ts');

export const MESSAGING_ROUTES: Routes = [
  {
    path: 'messaging',
    title: 'Messages',
    data: { searchScope: 'conversations' },
    loadComponent: () => import('./list/dm-list-component.ts'),
  },
  {
    path: 'messaging',
    outlet: OverlayOutlet.OVERLAY,
    children: [
      { path: 'c/:id', loadComponent: conversation },
      pageRoute({
        path: 'verbose~c/:id',
        accessRestrictions: { permissions: { atLeastOne: [Permission.CONTENT_REPORTS_MANAGE] } },
        data: { showInlineAuthorDisplayNames: true },
        loadComponent: conversation,
      }),
      {
        path: 'c~people/:id',
        loadComponent: () => import('./people/dm-conversation-people-overlay-component.ts'),
      },
      pageRoute({
        path: 'create',
        accessRestrictions: {
          featureFlag: { only: [ModuleToggleKey.DM_ENABLED] },
          role: { except: ['READ_ONLY'] },
        },
        loadComponent: () => import('./people/dm-new-conversation-component.ts'),
      }),
    ],
  },
];
