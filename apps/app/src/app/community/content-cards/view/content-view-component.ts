/*
 * Turns the context hash from the route into a rendered long card. The hash loads the content, the
 * content's view determines the kind, the kind supplies the loader of its card component, and the
 * outlet renders that component with inputs from the content. Until the component is there, a
 * comment writer can stand in for the card's own field, and comments posted through it trigger
 * another load. Once the card has rendered, it is asked for its overlay config, which styles the
 * surrounding overlay. Drafts and wishes are shared with the card through ContentViewStateService.
 */
import { NgComponentOutlet } from '@angular/common';
import {
  Component,
  afterRenderEffect,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  resource,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { ActivatedRoute } from '@angular/router';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlCommentWriterComponent } from '#app/community/comments/components/sl-comment-writer-component.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { CONTENT_KINDS, kindOfView } from '#app/community/content/content-kind.ts';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import {
  COMMENTS_FRAGMENT,
  ContentViewStateService,
} from '#app/community/content/content-view-state-service.ts';
import { EventContentService } from '#app/community/event-data/event-content-service.ts';
import type { OverlayConfig } from '#app/shell/overlay/overlay-content.ts';
import { ContentCardsMessages } from '../content-cards-messages.ts';
import { injectCard } from '../inject-card.ts';
import type { LongCardBase } from '../components/long-card-base.ts';
import { SlContentUnavailableComponent } from './sl-content-unavailable-component.ts';

/** Loads a content and shows its long card in an overlay. */
@Component({
  selector: 'sl-content-view',
  imports: [
    NgComponentOutlet,
    SlCommentWriterComponent,
    SlContentUnavailableComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
  ],
  template: `
    <sl-overlay-primary
      bodyNoPadding
      [titleIcon]="kind()?.heading?.icon"
      [overlayTitle]="kind()?.heading?.title ?? messages.VIEW_CONTENT"
      [class.transparent-top-nav]="config().mobileTransparentNav"
      [style.--sl-overlay-body-background]="config().fullContentBackground ?? config().background"
      [style.box-shadow]="config().boxShadow"
      [style.border-radius]="config().borderRadius"
    >
      <div class="view" [style.background]="config().contentBackground ?? config().background">
        <sl-load-status [source]="loaded" [failed]="messages.LOAD_FAILED" />
        <sl-load-status [source]="card.loading" [failed]="messages.LOAD_FAILED" />
        @if (loaded.hasValue() && !kind()?.loadLongCard) {
          <sl-content-unavailable />
        } @else if (!card.component() && viewState.draftWish(hash()); as draft) {
          <sl-comment-writer
            [contextHash]="hash()"
            [replyTarget]="draft.replyTarget"
            (cancelled)="writeToContent()"
            (cleared)="writeToContent()"
          />
        }
        <ng-container *ngComponentOutlet="card.component(); inputs: inputs()" />
      </div>
    </sl-overlay-primary>
  `,
  styles: `
    .view {
      container: content-view / inline-size;
      position: relative;
      height: 100%;
    }
    /* Lies where the card will have its own. */
    sl-comment-writer {
      --inset: 1rem;
      position: absolute;
      inset: auto 0 0;
    }
    @container content-view (width >= 50rem) {
      sl-comment-writer {
        --inset: 1.25rem;
        left: auto;
        width: 24rem;
      }
    }
    sl-load-status {
      padding: 1.5rem;
    }
  `,
})
export default class ContentViewComponent {
  private readonly data = inject(ContentDataCacheService);
  private readonly events = inject(EventContentService);
  private readonly kinds = inject(CONTENT_KINDS);
  private readonly reports = inject(ContentReportService);
  private readonly route = inject(ActivatedRoute);
  protected readonly viewState = inject(ContentViewStateService);
  /** Users can write before the card has loaded. The draft appears in the card's own field then. */
  private readonly writer = viewChild(SlCommentWriterComponent);
  private readonly outlet = viewChild<NgComponentOutlet<LongCardBase<object>>>(NgComponentOutlet);

  /** The context hash. Set by the route. */
  readonly hash = input.required<string>();

  protected readonly messages = ContentCardsMessages;
  /** How many comments were posted before the card has loaded. The answer on its way may lack them. */
  private readonly earlyComments = signal(0);
  protected readonly loaded = resource({
    // A change of either value starts a new load. When the count goes from 0 to 1, the same hash
    // is loaded again, although the loader doesn't use the count itself.
    params: () => ({ contextHash: this.hash(), earlyComments: this.earlyComments() }),
    loader: async ({ params: { contextHash } }) => {
      // An overlay about the content may have kept an older copy.
      this.data.consumeCachedData({ contextHash });
      // A missing content becomes null, which hasValue() counts as a value, unlike undefined. The
      // template therefore shows the unavailable notice.
      const content = await this.events.loadCurrent(contextHash);
      if (!content) return null;
      // Noted before the content is returned, so the wish is in place when the card is created.
      if (this.route.snapshot.fragment === COMMENTS_FRAGMENT) {
        this.viewState.wants(contextHash, 'commentsIntoView');
      }
      // A published content can't be blocked any more, so a mark left from an earlier verdict is
      // dropped.
      if (this.data.isPublished(content)) this.reports.forgetDeleted({ contextHash });
      return content;
    },
  });
  /**
   * value() throws while the resource is in its error state, so hasValue() has to be asked first.
   */
  private readonly content = computed(() => (this.loaded.hasValue() ? this.loaded.value() : null));
  /**
   * Stays undefined until the content has loaded. A kind without loadLongCard leads to the
   * unavailable notice as well.
   */
  protected readonly kind = computed(() => kindOfView(this.kinds(), this.content()?.view));
  protected readonly card = injectCard(computed(() => this.kind()?.loadLongCard));
  protected readonly inputs = computed(() => ({
    content: this.content()?.view.value,
    contextHash: this.content()?.contentContextHash?.value ?? '',
    contentHash: this.content()?.contentHash?.value ?? '',
  }));
  /**
   * Starts empty again when the card component changes, so the look of one card doesn't carry over
   * to the next.
   */
  protected readonly config = linkedSignal({
    source: this.card.component,
    computation: (): OverlayConfig => ({}),
  });

  constructor() {
    // The hash is captured, so the cleanup drops the wish of the content being left, both when the
    // hash changes and when the view is destroyed.
    effect(onCleanup => {
      const hash = this.hash();
      // The view may close before the thread has read them.
      onCleanup(() => this.viewState.dropDraftWish(hash));
    });
    inject(ContentEvents)
      .onCommentSuccess.pipe(takeUntilDestroyed())
      .subscribe(({ parentContentContextHash }) => {
        // Comments on other contents, or those posted once the card component is there, cause no
        // reload.
        const isEarly = parentContentContextHash === this.hash() && !this.card.component();
        if (isEarly) this.earlyComments.update(count => count + 1);
      });
    // Runs again when the writer appears, so the user can type straight away.
    afterRenderEffect(() => this.writer()?.focus());
    // The outlet creates the card during rendering, so its instance can be read only afterwards.
    // Reading card.component() makes this run again for another component, because the outlet
    // directive itself stays the same.
    afterRenderEffect(() => {
      if (!this.card.component()) return;
      const card = this.outlet()?.componentInstance;
      // Signals that the card reads in its hook must not become dependencies of this effect. Cards
      // without the hook keep the empty config.
      untracked(() => card?.registerOnOverlayConfig?.(config => this.config.set(config)));
    });
  }

  /**
   * Without a reply target the draft is addressed to the content itself. The focus returns to the
   * field because the click that cancelled the reply may have taken it away.
   */
  protected writeToContent(): void {
    this.viewState.setStateValue(this.hash(), 'replyTarget', undefined);
    this.writer()?.focus();
  }
}
