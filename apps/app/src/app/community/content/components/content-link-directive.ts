import { Directive, ElementRef, booleanAttribute, inject, input } from '@angular/core';
import { catchTyping } from '#ui/focus/catch-typing.ts';
import { menuPosition } from '#app/core/loading/menu-position.ts';
import { ContentEvents } from '../content-events.ts';
import { COMMENTS_FRAGMENT, ContentViewStateService } from '../content-view-state-service.ts';
import { CANCEL_CONTENT_LINK, resolveContentLinkValue, swallow } from './content-link-value.ts';

/** Elements inside a linked card that have their own effect when they are pressed. */
const OWN_TARGETS = `a[href], button, input, select, textarea, label, video, .${CANCEL_CONTENT_LINK}, .post-context-menu-btn`;

/** Opens the long card on a tap, and on Enter if the element has the focus. */
@Directive({
  selector: '[slContentLink]',
  exportAs: 'slContentLink',
  host: {
    '[style.cursor]': 'slContentLink().context ? "pointer" : null',
    '(click)': 'onClick($event)',
    '(keydown.enter)': '$event.target === host ? open($event) : undefined',
  },
})
export class ContentLinkDirective {
  private readonly events = inject(ContentEvents);
  private readonly viewState = inject(ContentViewStateService);
  protected readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  readonly slContentLink = input.required({ transform: resolveContentLinkValue });
  readonly slContentLinkFragment = input('');
  readonly slContentLinkFocusCommentInput = input(false, { transform: booleanAttribute });
  /** Opens the menu instead, for content that cannot be opened. */
  readonly slContentLinkToMenu = input(false, { transform: booleanAttribute });

  protected onClick(event: MouseEvent): void {
    const own = (event.target as Element).closest(OWN_TARGETS);
    const isTaken = own && (own.matches(`.${CANCEL_CONTENT_LINK}`) || this.isInside(own));
    // Selecting text with the mouse also ends with a click.
    const selection = getSelection();
    const isSelecting = selection?.type === 'Range' && this.host.contains(selection.anchorNode);
    if (!isTaken && !isSelecting) this.open(event);
  }

  protected open(event: Event): void {
    const { context, contentHash } = this.slContentLink();
    if (!context) return;
    swallow(event);
    if (this.slContentLinkToMenu()) {
      const position = menuPosition(event as MouseEvent);
      this.events.emitContextMenuOpen({ contentContextHash: context, contentHash, ...position });
      return;
    }
    const fragment = this.slContentLinkFragment();
    // A reply may have been given up before the content has opened.
    this.viewState.dropDraftWish(context);
    if (fragment === COMMENTS_FRAGMENT) this.viewState.wants(context, 'commentsIntoView');
    const writes = this.slContentLinkFocusCommentInput();
    if (writes) this.viewState.wants(context, 'commentInputFocus');
    const opening = this.viewState.openContent(context, fragment);
    if (writes) void catchTyping(context, opening);
  }

  private isInside(element: Element): boolean {
    return element !== this.host && this.host.contains(element);
  }
}
