import { computed, signal } from '@angular/core';
import { FILE_NAME, FILE_NAME_MAX_LENGTH } from '#domain/file/file-name.ts';
import { fileExtensionOf } from '#domain/file/file-extension-of.ts';
import { renameFile } from '#platform/file/rename-file.ts';
import { FileUploadStatus } from '#ui/upload/file-upload-status.ts';
import { FileUploadOverlayMessages as messages } from './files-messages.ts';

export interface UploadItem {
  readonly id: number;
  readonly file: File;
  /** A local URL of the file if it is a picture. */
  readonly previewUrl: string;
  /** The text of the name field. Initially, it is the file's name without its extension. */
  readonly name: string;
  readonly status: FileUploadStatus;
  /** The asset ID of the uploaded file. */
  readonly asset: string;
}

/** A file as the Sorla and the groups store it. */
export interface FileUploadOption {
  readonly assetPath: string;
  readonly title: string;
}

/** Files that were picked to be renamed, uploaded and then saved together. */
export class BulkUpload {
  private lastId = 0;

  readonly items = signal<readonly UploadItem[]>([]);
  /** True when the files are being uploaded. Their names can't be changed any more. */
  readonly isStarted = signal(false);
  readonly isValid = computed(
    () => this.items().length > 0 && this.items().every(({ name }) => !nameErrorOf(name)),
  );
  /** The status of the first file that isn't uploaded yet. */
  readonly status = computed(() => {
    const waiting = this.items().find(({ status }) => status !== FileUploadStatus.DONE);
    if (!this.isStarted()) return FileUploadStatus.PENDING;
    if (!waiting) return FileUploadStatus.DONE;
    return waiting.status === FileUploadStatus.ERROR_UNKNOWN
      ? FileUploadStatus.ERROR_UNKNOWN
      : FileUploadStatus.UPLOADING;
  });
  readonly options = computed(() =>
    this.items().map(({ asset, file }): FileUploadOption => ({
      assetPath: asset,
      title: stemOf(file),
    })),
  );

  constructor(files: readonly File[]) {
    for (const picked of files) {
      const file = this.withFreeName(picked);
      const id = ++this.lastId;
      const previewUrl = file.type.startsWith('image/') ? URL.createObjectURL(file) : '';
      const status = FileUploadStatus.PENDING;
      const item = { id, file, previewUrl, name: stemOf(file), status, asset: '' };
      this.items.update(items => [...items, item]);
    }
  }

  change(id: number, change: Partial<Omit<UploadItem, 'id'>>): void {
    this.items.update(items => items.map(item => (item.id === id ? { ...item, ...change } : item)));
  }

  /** Applies the typed name to the file. */
  saveName(id: number): void {
    const item = this.items().find(one => one.id === id);
    const name = item?.name.trim();
    if (!item || !name || nameErrorOf(name)) return;
    const file = name === stemOf(item.file) ? item.file : renameFile(item.file, name);
    const renamed = this.withFreeName(file, id);
    this.change(id, { file: renamed, name: stemOf(renamed) });
  }

  undoName(id: number): void {
    const item = this.items().find(one => one.id === id);
    if (item) this.change(id, { name: stemOf(item.file) });
  }

  remove(id: number): void {
    URL.revokeObjectURL(this.items().find(item => item.id === id)?.previewUrl ?? '');
    this.items.update(items => items.filter(item => item.id !== id));
  }

  start(): void {
    for (const { id } of this.items()) this.saveName(id);
    this.isStarted.set(true);
  }

  /** Renames a second "notes.pdf" to "notes(1).pdf". */
  private withFreeName(file: File, id = 0): File {
    const names = new Set(
      this.items()
        .filter(item => item.id !== id)
        .map(item => item.file.name),
    );
    const extension = fileExtensionOf(file.name);
    let { name } = file;
    for (let number = 1; names.has(name); number++) {
      name = `${stemOf(file)}(${number})${extension && `.${extension}`}`;
    }
    return name === file.name ? file : renameFile(file, name);
  }
}

export const isEdited = ({ name, file }: UploadItem): boolean => name !== stemOf(file);

/** Returns the reason why a file can't have this name. */
export function nameErrorOf(name: string): string | undefined {
  if (!name.trim()) return messages.NAME_MISSING;
  if (name.length > FILE_NAME_MAX_LENGTH) return messages.NAME_TOO_LONG;
  return FILE_NAME.test(name) ? undefined : messages.NAME_INVALID;
}

function stemOf({ name }: File): string {
  const extension = fileExtensionOf(name);
  return extension ? name.slice(0, -extension.length - 1) : name;
}
