export { FormatTimePipe, FormatTimeRangePipe } from './format-time-pipe.ts';
export { SecondsToTimePipe } from './seconds-to-time-pipe.ts';
