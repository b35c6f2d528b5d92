import type { ValueOf } from '#domain/type/value-of.ts';

/** How a bottom sheet was left. */
export const BottomSheetEvent = {
  CLOSE: 'close',
  ESC: 'esc',
  BACK: 'back',
  SUBMIT: 'submit',
  CANCEL: 'cancel',
} as const;
export type BottomSheetEvent = ValueOf<typeof BottomSheetEvent>;

/** `data` is the answer of a submitted sheet, else an empty record. */
export interface BottomSheetResult<T = Record<string, unknown>> {
  readonly type: BottomSheetEvent;
  readonly data: T;
}
