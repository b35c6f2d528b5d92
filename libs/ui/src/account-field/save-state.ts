import type { ValueOf } from '#domain/type/value-of.ts';

/** The state of saving a field. The caller does the saving. */
export const SaveState = { SAVING: 1, SAVED: 2, ERROR: 3, NA: 4 } as const;
export type SaveState = ValueOf<typeof SaveState>;
