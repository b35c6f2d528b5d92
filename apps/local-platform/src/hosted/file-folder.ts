import type { Caller } from '../caller.ts';
import type { School } from '../school.ts';

export interface StoredFile {
  readonly type: string;
  readonly bytes: Uint8Array<ArrayBuffer>;
  readonly metadata?: Readonly<Record<string, string>>;
}

/** A kind of files in the storage. `path` holds what follows the folder's name and the school's hash. */
export interface FileFolder {
  mayRead(caller: Caller, path: readonly string[]): boolean;
  read(school: School, path: readonly string[]): StoredFile | undefined;
  /** Answers whether the caller may, and the file is stored. */
  write?(caller: Caller, path: readonly string[], file: StoredFile): boolean;
}
