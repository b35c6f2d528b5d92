export { CalendarComponent } from './calendar-component.ts';
export { FormDateComponent } from './form-date-component.ts';
export { FormDateHeaderComponent } from './form-date-header-component.ts';
export { FormDateRangeCalendarComponent } from './form-date-range-calendar-component.ts';
export { FormDateRangeComponent } from './form-date-range-component.ts';
export { FormDateRangePresetsComponent } from './form-date-range-presets-component.ts';
export { FormMultiDateComponent } from './form-multi-date-component.ts';
export { joinMoment, toMomentDraft } from './moment-draft.ts';
export { MomentFieldsComponent } from './moment-fields-component.ts';
export { SlDateTimePickerComponent } from './sl-date-time-picker-component.ts';
export {
  type DateTimeOffset,
  fromOffsetMilliseconds,
  toOffsetMilliseconds,
} from './date-time-offset.ts';
export { SlDateTimeOffsetPickerComponent } from './sl-date-time-offset-picker-component.ts';
