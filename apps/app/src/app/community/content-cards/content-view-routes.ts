/*
 * Maps the paths of the overlay to components that are loaded on first use. Each `import()` is
 * passed on without picking an export, so a component named here must be the default export of its
 * file.
 */
import type { Routes } from '@angular/router';
import { ContentCardsMessages } from './content-cards-messages.ts';

/** The routes below "view" in the overlay outlet. */
export default [
  {
    path: 'birthday~people/today/:hash',
    title: ContentCardsMessages.BIRTHDAYS,
    loadComponent: () => import('./overlays/birthday-people-component.ts'),
  },
  {
    path: 'likes~people/:hash',
    title: ContentCardsMessages.LIKES,
    loadComponent: () => import('./overlays/likes-people-component.ts'),
  },
  {
    path: 'content/images',
    title: ContentCardsMessages.PICTURES,
    loadComponent: () => import('./overlays/image-list-component.ts'),
  },
  {
    path: ':hash',
    title: ContentCardsMessages.VIEW_CONTENT,
    loadComponent: () => import('./view/content-view-component.ts'),
  },
] satisfies Routes;
