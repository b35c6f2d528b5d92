import { Pipe, type PipeTransform } from '@angular/core';
import { formatTimeOfDay } from '#domain/date/time-of-day.ts';

/** Formats "13:05:00" as "1:05 pm". */
@Pipe({ name: 'formatTime' })
export class FormatTimePipe implements PipeTransform {
  transform(time: string): string {
    return formatTimeOfDay(time);
  }
}

@Pipe({ name: 'formatTimeRange' })
export class FormatTimeRangePipe implements PipeTransform {
  transform({ startTime, endTime }: { startTime: string; endTime: string }): string {
    return `${formatTimeOfDay(startTime)} - ${formatTimeOfDay(endTime)}`;
  }
}
