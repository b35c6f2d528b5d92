import type { ValueOf } from '#domain/type/value-of.ts';

/** The steps of a screen that imports a list. */
export const ListUploadState = {
  SETUP: 'setup',
  UPLOADING: 'uploading',
  SUMMARY: 'summary',
} as const;
export type ListUploadState = ValueOf<typeof ListUploadState>;
