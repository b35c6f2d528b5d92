import { InjectionToken } from '@angular/core';
import type { DateRangePresetRecord } from '../date-range/date-preset-utils.ts';

/** The presets that date range pickers offer. */
export interface DateRangePresetSource {
  load(): Promise<readonly DateRangePresetRecord[]>;
  /** Lets the user create a preset; resolves to undefined if they cancel. Absent without the right. */
  readonly add?: (() => Promise<DateRangePresetRecord | undefined>) | undefined;
  /** Lets the user change all presets; resolves when they have finished. Absent without the right. */
  readonly manage?: (() => Promise<void>) | undefined;
}

/**
 * Loads the source. The app provides it where the school has presets of its own; otherwise the built-in ones
 * are used.
 */
export const DATE_RANGE_PRESETS = new InjectionToken<() => Promise<DateRangePresetSource>>(
  'DATE_RANGE_PRESETS',
);
