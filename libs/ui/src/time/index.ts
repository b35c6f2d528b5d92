export { FormatTimePipe, FormatTimeRangePipe } from './format-time-pipe.ts';
export { MINUTE, SECOND, injectNow } from './inject-now.ts';
export { RelativeTimePipe } from './relative-time-pipe.ts';
export { type Timestamp, relativeTime } from './relative-time.ts';
export { SecondsToTimePipe } from './seconds-to-time-pipe.ts';
