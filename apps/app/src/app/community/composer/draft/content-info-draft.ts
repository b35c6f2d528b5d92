import type { Type } from '@angular/core';
import type { SchemaOrSchemaFn } from '@angular/forms/signals';
import type { ContentSaveResult } from '#generated/content_base';
import type { PreviewControlEntry } from '../preview/preview-control-entry.ts';

type Result = Promise<Omit<ContentSaveResult, '$typeName'>>;

/** What the composer needs to know about a type of content. Its code is loaded with its form. */
export abstract class ContentInfoDraft<T extends object = object> {
  /** Drafts are stored under this, followed by the content hash. */
  abstract readonly storagePrefix: string;
  /** The title above the form. */
  abstract readonly overlayTitle: string;
  abstract readonly form: Type<unknown>;
  /** When a draft may be previewed and published. */
  abstract readonly schema: SchemaOrSchemaFn<T>;
  /** For long forms: "Preview" is always offered, and shows what is missing. */
  readonly explainsErrors: boolean = false;
  /** The type's own settings beside the preview. */
  readonly previewControls: readonly PreviewControlEntry[] = [];

  abstract createEmptyDraft(): T;
  /** Reads published content for editing. */
  abstract load(contentHash: string): Promise<T>;
  abstract submitNew(draft: T): Result;
  /** Sends only `changes`. `saved` is what the backend has at this moment. */
  abstract submitUpdate(contentHash: string, changes: Partial<T>, saved: T): Result;
  /** Fills in, before a preview, what follows from the rest of the draft. */
  complete?(draft: T): Promise<Partial<T>>;
  /** The view for the type's long card. */
  abstract toCard(draft: T): object | Promise<object>;

  // Whether a refusal by the moderation can be about this.
  hasTextContent?(draft: T): boolean;
  hasImageContent?(draft: T): boolean;

  /** When an event takes place. */
  datesOf?(draft: T): { readonly date?: Date | null; readonly endDate?: Date | null };
}
