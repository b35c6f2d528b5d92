import {
  Service,
  type WritableSignal,
  computed,
  inject,
  linkedSignal,
  resource,
} from '@angular/core';
import { injectToday } from '#ui/time/inject-today.ts';
import {
  GroupContentManager,
  SorlaContentManager,
} from '#app/community/publishing/content-manager-service.ts';
import {
  DEFAULT_PUBLISH_INFO,
  type PublishInfo,
  applyPublishChanges,
  toPublishChanges,
  withoutPastDates,
} from '#app/community/publishing/publish-info.ts';
import { ComposerRoute } from '../composer-route.ts';
import { ComposerDraft } from './composer-draft.ts';
import type { PublishSettings } from './publish-settings.ts';

/** The publish settings of the content. The author's changes are part of the draft. */
@Service({ autoProvided: false })
export class PublishOptions {
  private readonly draft = inject<ComposerDraft>(ComposerDraft);
  private readonly inGroup = inject(GroupContentManager);
  private readonly inSorla = inject(SorlaContentManager);
  private readonly route = inject(ComposerRoute);
  private readonly today = injectToday();

  readonly manager = computed(() => {
    const context = this.route.context();
    if (context === 'group') return this.inGroup;
    return context === 'sorla' ? this.inSorla : undefined;
  });

  /**
   * The stored settings of published content. The content can't be saved until they have loaded.
   */
  readonly saved = resource({
    params: () => ({
      manager: this.route.contentHash() ? this.manager() : undefined,
      contentHash: this.route.contentHash(),
      contentContextHash: this.route.placementHash(),
    }),
    loader: async ({ params: { manager, ...content } }) =>
      (await manager?.getPublishInfo(null, content.contentHash, content.contentContextHash)) ??
      DEFAULT_PUBLISH_INFO,
  });
  /** As they are stored. The dates for new content may have passed since. */
  private readonly chosen = this.setting('changes');
  /** What the author has changed. */
  readonly changes = computed(() =>
    this.route.contentHash() ? this.chosen() : withoutPastDates(this.chosen(), this.today()),
  );
  private readonly stored = computed(() =>
    this.saved.hasValue() ? this.saved.value() : DEFAULT_PUBLISH_INFO,
  );
  readonly info = computed<PublishInfo>(() => applyPublishChanges(this.stored(), this.changes()));

  readonly programOffset = this.setting('programOffset');
  readonly sendsEmail = this.setting('sendsEmail');
  readonly email = this.setting('email');

  set(changes: Partial<PublishInfo>): void {
    this.chosen.update(before => ({ ...before, ...toPublishChanges(this.stored(), changes) }));
  }

  /** Call this when the content stays open after its settings were saved. An e-mail may still be due. */
  markAsSaved(): void {
    this.saved.set(this.info());
    this.chosen.set({});
  }

  private setting<Key extends keyof PublishSettings>(
    key: Key,
  ): WritableSignal<PublishSettings[Key]> {
    const { settings } = this.draft;
    return linkedSignal(() => settings()[key], {
      set: value => settings.update(before => ({ ...before, [key]: value })),
    });
  }
}
