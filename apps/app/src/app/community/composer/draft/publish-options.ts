import { Service, computed, inject, resource, signal } from '@angular/core';
import type { DateTimeOffset } from '#ui/date/date-time-offset.ts';
import { DEFAULT_PUBLISH_INFO, type PublishInfo } from '#app/community/publishing/publish-info.ts';
import {
  GroupContentManager,
  SorlaContentManager,
} from '#app/community/publishing/content-manager-service.ts';
import type { EmailContentOptions } from '#app/community/content/content-email-service.ts';
import { ComposerRoute } from '../composer-route.ts';

/** How the content will be published. Lives as long as the composer shows this content. */
@Service({ autoProvided: false })
export class PublishOptions {
  private readonly inGroup = inject(GroupContentManager);
  private readonly inSorla = inject(SorlaContentManager);
  private readonly route = inject(ComposerRoute);

  readonly manager = computed(() => {
    const context = this.route.context();
    if (context === 'group') return this.inGroup;
    return context === 'sorla' ? this.inSorla : undefined;
  });

  /** The options of published content. Until they are here, it can't be saved. */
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
  /** What the user has set here. */
  readonly changes = signal<Partial<PublishInfo>>({});
  readonly info = computed<PublishInfo>(() => ({
    ...(this.saved.hasValue() ? this.saved.value() : DEFAULT_PUBLISH_INFO),
    ...this.changes(),
  }));

  /** Where new content goes in its program. */
  readonly programOffset = signal<DateTimeOffset | null>(null);

  readonly sendsEmail = signal(false);
  readonly email = signal<EmailContentOptions>({ roleTypes: [], includeUnregistered: false });

  set(changes: Partial<PublishInfo>): void {
    this.changes.update(before => ({ ...before, ...changes }));
  }
}
