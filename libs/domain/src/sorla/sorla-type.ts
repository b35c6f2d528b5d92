import type { ValueOf } from '../type/value-of.ts';

/** What a Sorla is for: a school, or an event that people attend. */
export const SorlaType = { SORLA: 'SORLA', CONFERENCE: 'CONFERENCE' } as const;
export type SorlaType = ValueOf<typeof SorlaType>;
