import { InjectionToken } from '@angular/core';
import type { DateRangePresetRecord } from '../date-range/index.ts';

/** The ranges that the date range pickers offer at one press. */
export interface DateRangePresetSource {
  load(): Promise<readonly DateRangePresetRecord[]>;
  /** For those who may: lets them make a preset. Nothing comes back when they think better of it. */
  readonly add?: (() => Promise<DateRangePresetRecord | undefined>) | undefined;
}

/** The app provides it where the school has presets of its own; else there are the built-in ones. */
export const DATE_RANGE_PRESETS = new InjectionToken<DateRangePresetSource>('DATE_RANGE_PRESETS');
