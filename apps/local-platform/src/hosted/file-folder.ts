import type { Member } from '../region.ts';
import type { School } from '../school.ts';

export interface StoredFile {
  readonly type: string;
  readonly bytes: Uint8Array<ArrayBuffer>;
  readonly metadata?: Readonly<Record<string, string>>;
}

/** A folder in the storage. `path` is the part after the folder's name and the school's hash. */
export interface FileFolder {
  mayRead(caller: Member, path: readonly string[]): boolean;
  read(school: School, path: readonly string[]): StoredFile | undefined;
  /** Stores the file if the caller may do that, and returns whether it was stored. */
  write?(caller: Member, path: readonly string[], file: StoredFile): boolean;
}
