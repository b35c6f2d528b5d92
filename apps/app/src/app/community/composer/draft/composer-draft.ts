import { Service, computed, inject, untracked } from '@angular/core';
import { type FieldTree, form } from '@angular/forms/signals';
import { injectDraft } from '#app/core/storage/inject-draft.ts';
import { injectRecordDraft } from '#app/core/storage/inject-record-draft.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { ComposerRoute } from '../composer-route.ts';
import type { ContentInfoDraft } from './content-info-draft.ts';

/** The content that is being written. Its form and its preview share it. */
@Service({ autoProvided: false })
export class ComposerDraft<T extends object = object> {
  private readonly route = inject(ComposerRoute);
  readonly type = untracked(this.route.type.value) as unknown as ContentInfoDraft<T>;
  /** Empty for new content. */
  readonly contentHash = untracked(this.route.contentHash);

  /** New content stays in its Sorla, as the pictures in it do. */
  private readonly key =
    this.type.storagePrefix +
    (this.contentHash || `~${untracked(inject(SorlaFacade).sorlaInfo)?.hash}`);
  private readonly draft = injectRecordDraft<T>({
    key: () => this.key,
    empty: () => this.type.createEmptyDraft(),
    ...(this.contentHash && { load: () => this.type.load(this.contentHash) }),
  });
  /** New content that was saved and could not be placed. Another attempt updates and places it. */
  private readonly created = injectDraft<string>({
    key: () => `${this.key}~created`,
    empty: () => '',
    delay: 0,
  });

  readonly value = this.draft.value;
  readonly fields: FieldTree<T> = form(this.value, this.type.schema);
  readonly saved = this.draft.saved;
  readonly isLoaded = computed(() => this.draft.isLoaded() && this.created.isLoaded());
  readonly changes = this.draft.changes;
  readonly isChanged = computed(() => Object.keys(this.changes()).length > 0);
  readonly isValid = computed(() => this.fields().valid());
  readonly createdHash = this.contentHash ? computed(() => '') : this.created.value.asReadonly();

  /** Whether an edit differs here from what is published. */
  isFieldDirty(field: keyof T): boolean {
    return !!this.contentHash && field in this.changes();
  }

  patch(changes: Partial<T>): void {
    this.value.update(value => ({ ...value, ...changes }));
  }

  keepCreated(contentHash: string): void {
    this.created.value.set(contentHash);
  }

  flush(): Promise<void> {
    return this.draft.flush();
  }

  async clear(): Promise<void> {
    await this.draft.clear();
    if (!this.contentHash) await this.created.clear();
  }
}
