import type { ValueOf } from '#domain/type/value-of.ts';

/** How a bottom sheet was closed. */
export const BottomSheetEvent = {
  CLOSE: 'close',
  ESC: 'esc',
  BACK: 'back',
  SUBMIT: 'submit',
  CANCEL: 'cancel',
} as const;
export type BottomSheetEvent = ValueOf<typeof BottomSheetEvent>;

/** `data` is the result of a submitted sheet. Otherwise it is an empty record. */
export interface BottomSheetResult<T = Record<string, unknown>> {
  readonly type: BottomSheetEvent;
  readonly data: T;
}
