import { ContentTypeString, contentTypeInfo, isVideo } from '#domain/content';
import type { ContentKind } from './community/content/content-kind.ts';

/** The kinds of content, in the order of the add menu. A kind without a row is not drawn or offered. */
export const ContentKindRegistry: readonly ContentKind[] = [
  {
    ...contentTypeInfo(ContentTypeString.POST),
    shortView: 'shortCard',
    longView: 'longCard',
    accepts: view => !isVideo(view),
    loadShortCard: async () =>
      (await import('./community/content-cards/post/sl-post-short-card-component.ts'))
        .SlPostShortCardComponent,
    loadLongCard: async () =>
      (await import('./community/content-cards/post/sl-long-card-component.ts'))
        .SlLongCardComponent,
  },
];
