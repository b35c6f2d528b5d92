import { Pipe, type PipeTransform } from '@angular/core';
import { MINUTE, injectNow } from './inject-now.ts';
import { type Timestamp, relativeTime } from './relative-time.ts';

/** Returns a text such as "12 minutes ago", and keeps it current while the page is open. */
@Pipe({ name: 'relativeTime', pure: false })
export class RelativeTimePipe implements PipeTransform {
  private readonly minute = injectNow(MINUTE);
  private last?: { timestamp: Timestamp; minute: Date; text: string };

  transform(timestamp: Timestamp): string {
    const minute = this.minute();
    if (this.last?.minute !== minute || this.last.timestamp !== timestamp) {
      this.last = { timestamp, minute, text: relativeTime(timestamp) };
    }
    return this.last.text;
  }
}
