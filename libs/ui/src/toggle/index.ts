export { FormToggleComponent } from './form-toggle-component.ts';
export { SlPillCheckboxComponent } from './sl-pill-checkbox-component.ts';
export { WeekdayToggleComponent } from './weekday-toggle-component.ts';
