import {
  Service,
  computed,
  inject,
  linkedSignal,
  resource,
  signal,
  untracked,
} from '@angular/core';
import { type FieldTree, form } from '@angular/forms/signals';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { isCheckRunning } from '#ui/form/is-check-running.ts';
import { inTurn } from '#app/core/tabs/in-turn.ts';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import { injectRecordDraft } from '#app/core/storage/inject-record-draft.ts';
import {
  type CreatedContent,
  CreatedContentService,
} from '#app/community/publishing/created-content-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { ComposerRoute } from '../composer-route.ts';
import type { ContentInfoDraft } from './content-info-draft.ts';
import { NO_SETTINGS, type PublishSettings } from './publish-settings.ts';

/** The draft of the open content. The form and the preview share it. */
@Service({ autoProvided: false })
export class ComposerDraft<T extends object = object> {
  private readonly createdContents = inject(CreatedContentService);
  private readonly failures = inject(FailureService);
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
    ...(this.contentHash && { load: () => this.type.load(this.contentHash) }),
  });
  /**
   * New content that was saved but could not be placed or was blocked. Another attempt updates it.
   */
  private readonly createdDraft = injectDraft<CreatedContent | null>({
    key: () => `${this.key}~created`,
    empty: () => null,
    delay: 0,
  });
  /**
   * Stored for each place, because new content may be continued in another group with other
   * settings.
   */
  private readonly settingsDraft = injectDraft<Readonly<Record<string, PublishSettings>>>({
    key: () => `${this.key}~settings`,
    empty: () => ({}),
  });

  private readonly drafts = [this.draft, this.createdDraft, this.settingsDraft];

  readonly value = this.draft.value;
  readonly fields: FieldTree<T> = form(this.value, this.type.schema);
  readonly saved = this.draft.saved;
  private readonly isRead = computed(() => this.drafts.every(draft => draft.isLoaded()));
  /**
   * Clears a blocked draft that a manager has published since. Otherwise the author's next content
   * would begin with it.
   */
  readonly cleanUp = resource({
    params: () => this.isRead() || undefined,
    loader: async () => {
      const created = this.createdDraft.value();
      if (!created?.placement) return;
      const sent = { place: created.placement.place, draft: this.value() };
      try {
        const earlier = await this.createdContents.findEarlier(created, sent);
        if (earlier?.isPublished) await this.clear();
      } catch (error) {
        this.failures.report(error);
      }
    },
  });
  readonly isLoaded = computed(() => this.isRead() && !this.cleanUp.isLoading());
  readonly changes = this.draft.changes;
  readonly stored = this.draft.stored;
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
   * Whether the author has cleared the form while data that belonged to its text is still stored.
   */
  readonly hasLeftovers = computed(
    () => !this.isChanged() && (this.createdDraft.exists() || this.settingsDraft.exists()),
  );
  readonly isValid = computed(() => this.fields().valid());
  /** The progress from 0 to 1 while a file is uploaded that doesn't belong to a field. */
  readonly uploadProgress = signal<number | undefined>(undefined);
  readonly isUploading = computed(
    () => this.uploadProgress() !== undefined || isCheckRunning(this.fields),
  );
  readonly created = this.createdDraft.value;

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

  /**
   * Publishes in only one tab at a time. Does nothing if the draft is no longer the same when its turn
   * comes, because another tab has published it. Rejects if that can't be found out.
   */
  publishInTurn(publish: () => Promise<void>): Promise<void> {
    const shown = this.stored();
    return inTurn(this.key, async () => {
      if (!(await this.follow())) throw new Error('The draft could not be read again');
      if (isDeepEqual(this.stored(), shown)) await publish();
    });
  }

  async clear(): Promise<void> {
    await Promise.all(this.drafts.map(draft => draft.clear()));
  }

  /** Keeps the next text and its settings if another tab has begun them in the meantime. */
  async clearPublished(published: Partial<T>): Promise<void> {
    await this.follow();
    if (isDeepEqual(this.stored(), published)) await this.clear();
    else await this.createdDraft.clear();
  }

  /** Reads what other tabs have stored. */
  private async follow(): Promise<boolean> {
    return (await Promise.all(this.drafts.map(draft => draft.follow()))).every(Boolean);
  }
}
