import type { ValueOf } from '#domain/type/value-of.ts';

/** How the saving of a field stands, which the caller does. */
export const SaveState = { SAVING: 1, SAVED: 2, ERROR: 3, NA: 4 } as const;
export type SaveState = ValueOf<typeof SaveState>;
