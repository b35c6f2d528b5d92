import type { ValueOf } from '#domain/type/value-of.ts';

export const FileListStyle = {
  LIST: 'LIST',
  /** Each file on a card of its own. */
  CARDS: 'CARDS',
} as const;
export type FileListStyle = ValueOf<typeof FileListStyle>;
