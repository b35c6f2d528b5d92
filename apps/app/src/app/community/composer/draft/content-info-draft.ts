import type { Type } from '@angular/core';
import type { SchemaOrSchemaFn } from '@angular/forms/signals';
import { changedFields } from '#domain/equal/changed-fields.ts';
import type { Mergers } from '#domain/equal/merge-changes.ts';
import type { ContentSaveResult } from '#generated/content_base';
import type { PreviewControlEntry } from '../preview/preview-control-entry.ts';

type Result = Promise<Omit<ContentSaveResult, '$typeName'>>;

/**
 * Everything about a type of content that the composer needs. Its code loads together with its
 * form.
 */
export abstract class ContentInfoDraft<T extends object = object> {
  /** The prefix of the drafts' storage keys. The content hash follows it. */
  abstract readonly storagePrefix: string;
  /** The title above the form. */
  abstract readonly overlayTitle: string;
  abstract readonly form: Type<unknown>;
  /** The conditions for previewing and publishing a draft. */
  abstract readonly schema: SchemaOrSchemaFn<T>;
  /** For long forms. "Preview" is always enabled, and pressing it shows what is missing. */
  readonly explainsErrors: boolean = false;
  /** The settings of this type beside the preview. */
  readonly previewControls: readonly PreviewControlEntry[] = [];
  /** How to merge the fields that several people may edit at the same time. */
  readonly mergers: Mergers<T> = {};

  abstract createEmptyDraft(): T;
  /** Loads published content for editing. */
  abstract load(contentHash: string): Promise<T>;
  abstract submitNew(draft: T): Result;
  /** Sends only `changes`. `saved` is the currently stored content. */
  abstract submitUpdate(contentHash: string, changes: Partial<T>, saved: T): Result;
  /**
   * Replaces what an earlier attempt to publish has saved. `saved` is as it is stored. Resolves to
   * undefined if the draft needs new content instead.
   */
  async replace(contentHash: string, draft: T, saved: T): Promise<Awaited<Result> | undefined> {
    return this.submitUpdate(contentHash, changedFields(saved, draft), saved);
  }
  /** Returns values that are derived from the rest of the draft. It is called before a preview. */
  complete?(draft: T): Promise<Partial<T>>;
  /** Returns the data for the long card. */
  abstract toCard(draft: T): object | Promise<object>;

  // Whether the draft contains text that the moderation could refuse.
  hasTextContent?(draft: T): boolean;
  hasImageContent?(draft: T): boolean;

  /** Returns the dates of an event. */
  datesOf?(draft: T): { readonly date?: Date | null; readonly endDate?: Date | null };
}
