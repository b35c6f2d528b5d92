import { InjectionToken, type ProviderToken, type Type, signal } from '@angular/core';
import type { ContentTypeInfo } from '#domain/content/content-type-string.ts';
import type { ContentMetadata } from '#generated/content_base';
import type { ContentFeedItemView } from '#generated/content_feed';
import type { ContentView } from '#generated/content_view';
import type { SorlaFacade } from '#app/session/sorla-facade.ts';
import type { ContextMenuRequest } from './content-events.ts';

/** Loads a card component: a `ShortCardBase` for short and mini cards, a `LongCardBase` for long ones. */
export type CardLoader = () => Promise<Type<unknown>>;

/**
 * The place of the content being edited. `hash` is its context hash, or the hash of its program.
 */
export type EditContext =
  | { readonly type: 'sorla' | 'program'; readonly hash: string }
  | { readonly type: 'group'; readonly hash: string; readonly ownerGroupHash: string };

/** The segments of these places in the routes of the editors. */
export const CONTEXT_SEGMENTS = { sorla: 'm', group: 'g', program: 'p' } as const;

export interface AddMenuEntry {
  readonly label: string;
  readonly icon: string;
  /** A further condition, in addition to the kind's create permission. */
  readonly isAvailable?: (sorla: SorlaFacade) => boolean;
  /** Returns router commands. The hash is empty outside a group. Defaults to the composer. */
  readonly route?: (groupHash: string) => unknown[];
}

/** A service with additional entries for the context menu of a kind. */
export interface ContentMenuSource {
  menuEntries(metadata: ContentMetadata): readonly { name: string; click: () => void }[];
}

/** A service that finds the items of a kind for mentions. */
export interface MentionSource {
  findMentions(text: string): Promise<readonly { hash: string; name: string }[]>;
  /** Resolves to undefined if the hash doesn't belong to one of its items. */
  getMentionName(hash: string): Promise<string | undefined>;
}

/** A row of `content-kind-registry.ts`. */
export interface ContentKind extends ContentTypeInfo {
  readonly shortView?: NonNullable<ContentFeedItemView['view']['case']>;
  readonly longView?: NonNullable<ContentView['view']['case']>;
  /** Distinguishes kinds that use the same view. */
  readonly accepts?: (view: object) => boolean;
  readonly loadShortCard?: CardLoader;
  readonly loadMiniCard?: CardLoader;
  readonly loadLongCard?: CardLoader;
  /** Replaces the heading "View Content" above the long card. */
  readonly heading?: { readonly title: string; readonly icon: string };
  /** Set this for short cards that already show everything. A tap doesn't open them. */
  readonly isCompleteInFeed?: boolean;
  readonly addMenu?: AddMenuEntry;
  /** The composer, or router commands for another editor. If undefined, there is no "Edit". */
  readonly editRoute?: 'composer' | ((contentHash: string, context?: EditContext) => unknown[]);
  readonly loadMenuSource?: () => Promise<ProviderToken<ContentMenuSource>>;
  readonly loadMentionSource?: () => Promise<ProviderToken<MentionSource>>;
}

/** Set with the frame's routes, so that signed-out visitors don't load the registry. */
export const CONTENT_KINDS = new InjectionToken('content kinds', {
  factory: () => signal<readonly ContentKind[]>([]),
});

/**
 * Loads the service that handles `onContextMenuOpen`. It is injected, because its actions use
 * features that depend on this one.
 */
export const CONTENT_MENU = new InjectionToken<
  () => Promise<ProviderToken<{ open(request: ContextMenuRequest): Promise<void> }>>
>('content menu');

/** Finds the registry entry for the view of a feed item or a content view. */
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

/** Returns the place of existing content. `hash` is its context hash, if it is known. */
export function editContextOf(metadata: ContentMetadata, hash: string): EditContext | undefined {
  const { ownerGroupHash, programContextHash } = metadata;
  if (ownerGroupHash && hash) return { type: 'group', hash, ownerGroupHash };
  if (programContextHash) return { type: 'program', hash: programContextHash };
  return hash ? { type: 'sorla', hash } : undefined;
}
