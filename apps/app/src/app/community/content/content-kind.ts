import { InjectionToken, type ProviderToken, type Type } from '@angular/core';
import type { ContentTypeInfo } from '#domain/content/content-type-string.ts';
import type { ContentMetadata } from '#generated/content_base';
import type { ContentFeedItemView } from '#generated/content_feed';
import type { ContentView } from '#generated/content_view';
import type { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { ContextMenuRequest } from './content-events.ts';

/** Loads a card component: a `ShortCardBase` for short and mini cards, a `LongCardBase` for long ones. */
export type CardLoader = () => Promise<Type<unknown>>;

/** Where the content that is being edited is placed. `hash` is its context hash, or the program's. */
export type EditContext =
  | { readonly type: 'sorla' | 'program'; readonly hash: string }
  | { readonly type: 'group'; readonly hash: string; readonly ownerGroupHash: string };

export interface AddMenuEntry {
  readonly label: string;
  readonly icon: string;
  /** A condition beside the kind's create permission. */
  readonly isAvailable?: (sorla: SorlaFacade) => boolean;
  /** Router commands. The hash is empty outside a group. Defaults to the composer. */
  readonly route?: (groupHash: string) => unknown[];
}

/** A service that adds a kind's own entries to the context menu. */
export interface ContentMenuSource {
  menuEntries(metadata: ContentMetadata): readonly { name: string; click: () => void }[];
}

/** A service that finds a kind's items for the mention list. */
export interface MentionSource {
  findMentions(text: string): Promise<readonly { hash: string; name: string }[]>;
  /** Resolves to undefined for a hash that is none of its items. */
  getMentionName(hash: string): Promise<string | undefined>;
}

/** A row of `content-kind-registry.ts`. */
export interface ContentKind extends ContentTypeInfo {
  readonly shortView?: NonNullable<ContentFeedItemView['view']['case']>;
  readonly longView?: NonNullable<ContentView['view']['case']>;
  /** Tells apart kinds that share a view case. */
  readonly accepts?: (view: object) => boolean;
  readonly loadShortCard?: CardLoader;
  readonly loadMiniCard?: CardLoader;
  readonly loadLongCard?: CardLoader;
  /** Stands above the long card in place of "View Content". */
  readonly heading?: { readonly title: string; readonly icon: string };
  /** Set for short cards that already show everything, so that a tap on them opens nothing. */
  readonly isCompleteInFeed?: boolean;
  readonly addMenu?: AddMenuEntry;
  /** The composer, or router commands for an editor of its own. Without it there is no "Edit". */
  readonly editRoute?: 'composer' | ((contentHash: string, context?: EditContext) => unknown[]);
  readonly loadMenuSource?: () => Promise<ProviderToken<ContentMenuSource>>;
  readonly loadMentionSource?: () => Promise<ProviderToken<MentionSource>>;
}

export const CONTENT_KINDS = new InjectionToken<readonly ContentKind[]>('content kinds');

/** Loads the service that answers `onContextMenuOpen`. Its actions reach features that build on this one. */
export const CONTENT_MENU = new InjectionToken<
  () => Promise<ProviderToken<{ open(request: ContextMenuRequest): Promise<void> }>>
>('content menu');

/** The row for the view of a feed item or of a content view. */
export function kindOfView(
  kinds: readonly ContentKind[],
  view: ContentFeedItemView['view'] | ContentView['view'] | undefined,
): ContentKind | undefined {
  if (!view?.case) return undefined;
  return kinds.find(
    ({ shortView, longView, accepts }) =>
      (view.case === shortView || view.case === longView) && (accepts?.(view.value) ?? true),
  );
}
