import { Pipe, type PipeTransform } from '@angular/core';

/** Formats 3725 seconds as "01:02:05". A negative number is time beyond a limit and gets a "+". @public */
@Pipe({ name: 'secondsToTime' })
export class SecondsToTimePipe implements PipeTransform {
  transform(value: number | string | null | undefined): string {
    const seconds = Math.trunc(Number.parseFloat(String(value)));
    if (!Number.isFinite(seconds)) return '00:00:00';
    const left = Math.abs(seconds);
    const parts = [Math.floor(left / 3600), Math.floor(left / 60) % 60, left % 60];
    const time = parts.map(part => String(part).padStart(2, '0')).join(':');
    return seconds < 0 ? `+${time}` : time;
  }
}
