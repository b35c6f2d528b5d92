import { type Signal, computed, inject, resource, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import type { FileDetails } from '#generated/group_manager';
import { FailureService } from '#ui/failure/failure-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import type { ListSource } from '#ui/list/list-source.ts';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { FilesMessages } from './files-messages.ts';

interface FileListCalls {
  /** Undefined for the files of the Sorla. */
  readonly groupHash?: string;
  readonly load: () => Promise<FileDetails[]>;
  /** Resolves to the remaining files. */
  readonly remove: (fileHash: string) => Promise<FileDetails[]>;
}

export interface SharedFileList extends ListSource<FileDetails> {
  readonly groupHash: string | undefined;
  readonly isLoading: Signal<boolean>;
  reload(): unknown;
  /** Removes the file at once. If deleting it fails, it returns at the end of the list. */
  remove(file: FileDetails): Promise<void>;
}

/**
 * The files of the Sorla or of one group. The list includes files that are uploaded elsewhere in
 * the application.
 */
export function createFileList({ groupHash, load, remove }: FileListCalls): SharedFileList {
  const failures = inject(FailureService);
  const saves = inject(RunningSaves);
  const stored = resource<readonly FileDetails[], unknown>({ loader: load });
  /** Removed files stay hidden, even if an older answer that contains them arrives later. */
  const removed = signal<ReadonlySet<string>>(new Set());
  const files = computed(() =>
    stored.hasValue() ? stored.value().filter(({ hash }) => !removed().has(hash)) : [],
  );

  inject(ContentEvents)
    .onFileUpdate.pipe(takeUntilDestroyed())
    .subscribe(update => {
      if (update.groupHash === groupHash) stored.set(update.files);
    });

  async function removeFile(file: FileDetails): Promise<void> {
    removed.update(hashes => new Set(hashes).add(file.hash));
    try {
      stored.set(await saves.add(remove(file.hash)));
    } catch (error) {
      stored.set([...files(), file]);
      removed.update(hashes => new Set([...hashes].filter(hash => hash !== file.hash)));
      failures.show(FilesMessages.DELETE_FAILED, error, () => removeFile(file));
    }
  }

  return {
    groupHash,
    entries: computed(() => files().map(file => ({ itemId: file.hash, item: file }))),
    isLoading: stored.isLoading,
    isFrontLoading: stored.isLoading,
    frontExhausted: computed(() => stored.hasValue()),
    error: stored.error,
    seekFront: () => undefined,
    restart: () => stored.reload(),
    reload: () => stored.reload(),
    remove: removeFile,
  };
}
