import type { ValueOf } from '#domain/type/value-of.ts';

export const FileListStyle = {
  LIST: 'LIST',
  /** Shows each file on its own card. */
  CARDS: 'CARDS',
} as const;
export type FileListStyle = ValueOf<typeof FileListStyle>;
