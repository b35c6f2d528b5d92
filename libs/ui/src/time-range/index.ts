export { type TimeRange, endAfterStart } from './end-after-start.ts';
export { SlTimeRangeRowComponent } from './sl-time-range-row-component.ts';
