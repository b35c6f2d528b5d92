import { Component, computed, inject, input } from '@angular/core';
import type { ContentFeedItemView } from '#generated/content_feed';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { CONTENT_KINDS, kindOfView } from '#app/community/content/content-kind.ts';
import {
  ContentContextMenuClickDirective,
  ContentContextMenuDirective,
} from '#app/community/content/components/content-context-menu-directive.ts';
import { ContentLinkDirective } from '#app/community/content/components/content-link-directive.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import {
  SlAnyMiniCardComponent,
  SlAnyShortCardComponent,
} from '../parts/sl-any-card-components.ts';

/** An item in a list of content. A tap or Enter opens it, and a right click opens its menu. */
@Component({
  selector: 'sl-content-feed-item',
  imports: [
    ContentContextMenuClickDirective,
    ContentContextMenuDirective,
    ContentLinkDirective,
    SlAnyMiniCardComponent,
    SlAnyShortCardComponent,
    SlBtnComponent,
  ],
  template: `
    @if (isDrawn()) {
      <article
        [attr.tabindex]="link() && !isBlocked() ? 0 : null"
        [slContentLink]="link()"
        [slContentLinkToMenu]="isBlocked()"
        [slContentContextMenu]="contextHash()"
      >
        @if (isBlocked()) {
          <sl-btn
            variant="text"
            size="small"
            icon="warning-o"
            [slContentContextMenuClick]="contextHash()"
            >{{ messages.BLOCKED }}</sl-btn
          >
        }
        @if (isMini()) {
          <sl-any-mini-card
            [content]="content()"
            [context]="contextHash()"
            [markKeywords]="markKeywords()"
          />
        } @else {
          <sl-any-short-card
            [content]="content()"
            [context]="contextHash()"
            [pinned]="content()?.pinned"
            [markKeywords]="markKeywords()"
          />
        }
      </article>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    article {
      border-radius: var(--sl-radius-large);
      -webkit-touch-callout: none;
    }
  `,
})
export class SlContentFeedItemComponent {
  private readonly kinds = inject(CONTENT_KINDS);

  readonly content = input<ContentFeedItemView>();
  /** Defaults to the item's own context hash. */
  readonly context = input('');
  readonly markKeywords = input('');
  readonly display = input<'' | 'shortCard' | 'miniCard'>('');

  protected readonly messages = ContentCardsMessages;
  private readonly kind = computed(() => kindOfView(this.kinds(), this.content()?.view));
  protected readonly isMini = computed(() => this.display() === 'miniCard');
  protected readonly isDrawn = computed(
    () => !!this.kind()?.[this.isMini() ? 'loadMiniCard' : 'loadShortCard'],
  );
  protected readonly contextHash = computed(
    () => this.context() || (this.content()?.contentContextHash?.value ?? ''),
  );
  /** Only moderators can open blocked content. Its author corrects it through its menu. */
  protected readonly isBlocked = computed(() => !!this.content()?.disableActions);
  protected readonly link = computed(() => {
    if (this.isBlocked()) return this.contextHash();
    const { loadLongCard, isCompleteInFeed } = this.kind() ?? {};
    return loadLongCard && (this.isMini() || !isCompleteInFeed) ? this.contextHash() : '';
  });
}
