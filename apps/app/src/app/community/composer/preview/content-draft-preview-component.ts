import { NgComponentOutlet } from '@angular/common';
import {
  Component,
  afterRenderEffect,
  computed,
  inject,
  resource,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlExpansionPanelComponent } from '#ui/expansion-panel/sl-expansion-panel-component.ts';
import { lastLoaded } from '#ui/last-loaded/last-loaded.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { CONTENT_KINDS } from '#app/community/content/content-kind.ts';
import { ContentDataCacheService } from '#app/community/content/content-data-cache-service.ts';
import { injectCard } from '#app/community/content-cards/inject-card.ts';
import type { LongCardBase } from '#app/community/content-cards/components/long-card-base.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import type { OverlayConfig } from '#app/shell/overlay/overlay-content.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { ComposerRoute } from '../composer-route.ts';
import { ComposerDraft } from '../draft/composer-draft.ts';
import { DraftPublisher } from '../draft/draft-publisher.ts';
import { PublishOptions } from '../draft/publish-options.ts';
import { CONTENT_CONTROL } from './content-control-component.ts';
import type { PreviewControlEntry } from './preview-control-entry.ts';
import { PROGRAM_CONTROL } from './program-content-control-component.ts';

/** Shows the draft as its long card will look, beside the publish settings. */
@Component({
  selector: 'sl-content-draft-preview',
  imports: [NgComponentOutlet, SlBtnComponent, SlExpansionPanelComponent, SlLoadStatusComponent],
  templateUrl: './content-draft-preview-component.html',
  styleUrl: './content-draft-preview-component.css',
  host: { '[class.open]': 'isOpen() && controls().length' },
})
export class ContentDraftPreviewComponent {
  private readonly data = inject(ContentDataCacheService);
  private readonly draft = inject<ComposerDraft>(ComposerDraft);
  private readonly kinds = inject(CONTENT_KINDS);
  private readonly permissions = inject(PermissionsService);
  private readonly route = inject(ComposerRoute);
  private readonly outlet = viewChild<NgComponentOutlet<LongCardBase<object>>>(NgComponentOutlet);
  protected readonly options = inject(PublishOptions);
  protected readonly publisher = inject(DraftPublisher);

  protected readonly messages = ComposerMessages;
  protected readonly isOpen = signal(true);

  protected readonly view = resource({
    params: () => (this.publisher.isDone() ? undefined : this.draft.value()),
    loader: async ({ params }): Promise<object> => this.draft.type.toCard(params),
  });
  /** The last card stays while the next one is prepared and while the composer closes. */
  private readonly content = lastLoaded(this.view);
  protected readonly card = injectCard(
    computed(() => {
      const kind = this.kinds().find(({ typeString }) => typeString === this.route.typeString());
      return this.content() && kind?.loadLongCard;
    }),
  );
  /** Loads the author of published content, who stays the same whoever edits it. */
  private readonly published = resource({
    params: () =>
      this.route.contentHash() && this.options.manager() ? this.route.placementHash() : undefined,
    loader: ({ params: contextHash }) => this.data.getData({ contextHash }),
  });
  private readonly author = computed(() => {
    const view = this.published.hasValue() ? this.published.value()?.view.value : undefined;
    return view && 'authorPersonView' in view ? view.authorPersonView : undefined;
  });
  protected readonly inputs = computed(() => ({
    content: { ...this.content(), ...(this.author() && { authorPersonView: this.author() }) },
    contextHash: '',
    contentHash: '',
  }));
  protected readonly config = signal<OverlayConfig>({});

  /** Content that already belongs to a program has no publish settings. */
  protected readonly controls = computed(() => {
    const isInProgram = this.route.context() === 'program';
    if (isInProgram && this.route.contentHash()) return [];
    const common: PreviewControlEntry[] = [
      ...(this.options.manager() ? [CONTENT_CONTROL] : []),
      ...(isInProgram ? [PROGRAM_CONTROL] : []),
    ];
    return [...this.draft.type.previewControls, ...common].filter(
      ({ atLeastOne }) => !atLeastOne || this.permissions.hasPermission(atLeastOne, false),
    );
  });

  constructor() {
    afterRenderEffect(() => {
      if (!this.card.component() || !this.content()) return;
      const card = this.outlet()?.componentInstance;
      untracked(() => card?.registerOnOverlayConfig?.(config => this.config.set(config)));
    });
  }
}
