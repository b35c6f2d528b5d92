import type { Routes } from '@angular/router';
import { ContentCardsMessages } from './content-cards-messages.ts';

/** What opens under "view" in the overlay outlet. */
export default [
  {
    path: ':hash',
    title: ContentCardsMessages.VIEW_CONTENT,
    loadComponent: () => import('./view/content-view-component.ts'),
  },
] satisfies Routes;
