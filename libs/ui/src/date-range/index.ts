export type { DateRange } from './date-range.ts';
export {
  type DateRangePresetRecord,
  getPresetNameLabel,
  toDefaultPresetRecord,
} from './date-preset-utils.ts';
export {
  DEFAULT_DATE_PRESETS,
  DatePresetLabel,
  DatePresetValue,
  type DefaultDatePreset,
} from './default-date-presets.ts';
