import { Service, computed, inject, linkedSignal, signal, untracked } from '@angular/core';
import { type FieldTree, form } from '@angular/forms/signals';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { isCheckRunning } from '#ui/form/is-check-running.ts';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import { injectRecordDraft } from '#app/core/storage/inject-record-draft.ts';
import { injectPublishingDraft } from '#app/community/publishing/inject-publishing-draft.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { ComposerRoute } from '../composer-route.ts';
import type { ContentInfoDraft } from './content-info-draft.ts';
import { NO_SETTINGS, type PublishSettings } from './publish-settings.ts';

/** The draft of the open content. The form and the preview share it. */
@Service({ autoProvided: false })
export class ComposerDraft<T extends object = object> {
  private readonly route = inject(ComposerRoute);
  readonly type = untracked(this.route.type.value) as unknown as ContentInfoDraft<T>;
  /** Empty for new content. */
  readonly contentHash = untracked(this.route.contentHash);

  /** The key of new content contains the Sorla, because the uploaded pictures belong to it. */
  private readonly key =
    this.type.storagePrefix +
    (this.contentHash || `~${untracked(inject(SorlaFacade).sorlaInfo)?.hash}`);
  private readonly draft = injectRecordDraft<T>({
    key: () => this.key,
    empty: () => this.type.createEmptyDraft(),
    id: () => this.contentHash,
    load: contentHash => this.type.load(contentHash),
    mergers: this.type.mergers,
  });
  /**
   * Stored for each place, because new content may be continued in another group with other
   * settings.
   */
  private readonly settingsDraft = injectDraft<Readonly<Record<string, PublishSettings>>>({
    key: () => `${this.key}~settings`,
    empty: () => ({}),
  });

  readonly value = this.draft.value;
  readonly fields: FieldTree<T> = form(this.value, this.type.schema);
  readonly saved = this.draft.saved;
  private readonly publishing = injectPublishingDraft({
    key: () => this.key,
    drafts: [this.draft, this.settingsDraft],
    stored: () => this.stored(),
    toSend: () => this.value(),
    refresh: isSending => this.refresh(isSending),
  });
  readonly cleanUp = this.publishing.cleanUp;
  readonly isLoaded = this.publishing.isLoaded;
  readonly created = this.publishing.created;
  readonly clear = this.publishing.clear;
  readonly clearPublished = this.publishing.clearPublished;
  readonly publishInTurn = this.publishing.publishInTurn;
  readonly publishNew = this.publishing.publishNew;
  readonly changes = this.draft.changes;
  readonly stored = this.draft.stored;
  readonly refresh = this.draft.refresh;
  readonly settings = linkedSignal<PublishSettings>(
    () => this.settingsDraft.value()[this.route.place()] ?? NO_SETTINGS,
    {
      set: settings =>
        this.settingsDraft.value.update(all => ({ ...all, [this.route.place()]: settings })),
    },
  );
  /** Changed settings alone count only for published content. */
  readonly isChanged = computed(
    () =>
      Object.keys(this.changes()).length > 0 ||
      (!!this.contentHash && !isDeepEqual(this.settings(), NO_SETTINGS)),
  );
  /**
   * Whether the author has cleared the form while data that belonged to its text is still stored, or
   * whether the changes are saved by now, as those of a blocked edit are.
   */
  readonly hasLeftovers = computed(
    () =>
      !this.isChanged() &&
      (!!this.created() ||
        this.settingsDraft.exists() ||
        Object.keys(this.draft.stored()).length > 0),
  );
  readonly isValid = computed(() => this.fields().valid());
  /** The progress from 0 to 1 while a file is uploaded that doesn't belong to a field. */
  readonly uploadProgress = signal<number | undefined>(undefined);
  readonly isUploading = computed(
    () => this.uploadProgress() !== undefined || isCheckRunning(this.fields),
  );

  /** Whether the field of existing content differs from the published value. */
  isFieldDirty(field: keyof T): boolean {
    return !!this.contentHash && field in this.changes();
  }

  patch(changes: Partial<T>): void {
    this.value.update(value => ({ ...value, ...changes }));
  }

  flush(): Promise<void> {
    return this.draft.flush();
  }
}
