import { Service, inject, untracked } from '@angular/core';
import { type NavigationExtras, Router } from '@angular/router';
import type { PersonViewMinimal } from '#generated/person';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { sessionSignal } from '#app/session/session-key.ts';
import { navigateToGroupView } from '#app/shared/group-data/navigate-to-group-view.ts';

export type ContentWish = 'commentsIntoView' | 'commentInputFocus' | 'commentReplyInputFocus';

const DRAFT_WISHES: readonly ContentWish[] = ['commentInputFocus', 'commentReplyInputFocus'];

/** The comment that a reply answers. */
export interface ReplyTarget {
  readonly commentContextHash: string;
  readonly authorPersonView?: PersonViewMinimal | undefined;
}

interface ContentStateValues {
  /** The challenge response to show first. */
  readonly responseContextHash: string;
  /** The filter of a challenge's responses: a status, or "ALL". */
  readonly responseStreamState: string;
  readonly imageFocusIndex: number;
  /** The comment to scroll to, which may be on an older page. */
  readonly commentContextHash: string;
  readonly replyTarget: ReplyTarget | undefined;
}

/** The URL fragment that opens content at its comments. */
export const COMMENTS_FRAGMENT = 'comments';

const keyOf = (contextHash: string, key: string) => `${key} ${contextHash}`;

/**
 * Passes parameters to the view of a content, such as the comment to show. The view reads each of
 * them once.
 */
@Service()
export class ContentViewStateService {
  private readonly router = inject(Router);
  private readonly entries = sessionSignal<Readonly<Record<string, unknown>>>(() => ({}));

  wants(contextHash: string, wish: ContentWish): void {
    this.put(contextHash, wish, true);
  }

  /**
   * Call it in an effect, so that it also receives parameters that are set while the view is open.
   */
  consumeWish(contextHash: string, wish: ContentWish): boolean {
    return this.take(contextHash, wish) === true;
  }

  setStateValue<Key extends keyof ContentStateValues>(
    contextHash: string,
    key: Key,
    value: ContentStateValues[Key],
  ): void {
    this.put(contextHash, key, value);
  }

  consumeStateValue<Key extends keyof ContentStateValues>(contextHash: string, key: Key) {
    return this.take(contextHash, key) as ContentStateValues[Key] | undefined;
  }

  /** What the user is about to write, if the content was opened for that. Leaves the wishes to the thread. */
  draftWish(contextHash: string): { readonly replyTarget: ReplyTarget | undefined } | undefined {
    const valueOf = (key: string) => this.entries()[keyOf(contextHash, key)];
    if (!DRAFT_WISHES.some(valueOf)) return undefined;
    return { replyTarget: valueOf('replyTarget') as ReplyTarget | undefined };
  }

  /** Call this when the view closes. Otherwise a later comment would become a reply. */
  dropDraftWish(contextHash: string): void {
    for (const key of [...DRAFT_WISHES, 'replyTarget']) this.take(contextHash, key);
  }

  /** Opens the long card above the current page. */
  openContent(contextHash: string, fragment = '', extras?: NavigationExtras): Promise<boolean> {
    const outlets = { [OverlayOutlet.OVERLAY]: ['view', contextHash] };
    return this.router.navigate(['/', { outlets }], {
      queryParamsHandling: 'preserve',
      ...(fragment && { fragment }),
      ...extras,
    });
  }

  /** Returns from a page about the content to its long card. Back doesn't open that page again. */
  returnToContent(contextHash: string): Promise<boolean> {
    return this.openContent(contextHash, '', { replaceUrl: true });
  }

  /** Shows the people who like the content. For a response, also pass its challenge. */
  openLikes(contextHash: string, challenge = ''): Promise<boolean> {
    const path = ['view', 'likes~people', contextHash, ...(challenge ? [{ challenge }] : [])];
    const outlets = { [OverlayOutlet.OVERLAY]: path };
    return this.router.navigate(['/', { outlets }], { queryParamsHandling: 'preserve' });
  }

  openGroup(groupHash: string): Promise<boolean> {
    return navigateToGroupView(this.router, groupHash);
  }

  private put(contextHash: string, key: string, value: unknown): void {
    this.entries.update(entries => ({ ...entries, [keyOf(contextHash, key)]: value }));
  }

  private take(contextHash: string, key: string): unknown {
    const { [keyOf(contextHash, key)]: value, ...rest } = this.entries();
    if (value !== undefined) untracked(() => this.entries.set(rest));
    return value;
  }
}
