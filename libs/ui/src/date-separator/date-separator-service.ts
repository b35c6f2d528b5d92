import { Service, signal } from '@angular/core';
import { format, startOfDay } from 'date-fns';

interface DayOwner {
  readonly timestamp: number;
  readonly id: string;
}

/** Decides which item of a list shows its day's separator: the earliest one of that day. */
@Service()
export class DateSeparatorService {
  /** Maps stream names to days (by their start), and these to the item that shows the separator. */
  private readonly streams = signal(new Map<string, Map<number, DayOwner>>(), {
    equal: () => false,
  });

  initSeparatorItem(timestamp: number | undefined, id: string, streamName = ''): void {
    if (!timestamp) return;
    const owner = this.ownerOf(timestamp, streamName);
    if (owner && owner.timestamp <= timestamp) return;
    this.streams.update(streams => {
      const days = streams.get(streamName) ?? new Map<number, DayOwner>();
      return streams.set(streamName, days.set(dayOf(timestamp), { timestamp, id }));
    });
  }

  /** Returns "Tue, Mar 05" if the item owns its day, otherwise an empty text. */
  getSeparatorDate(timestamp: number | undefined, id: string, streamName = ''): string {
    if (!timestamp || this.ownerOf(timestamp, streamName)?.id !== id) return '';
    return format(timestamp, 'EEE, MMM dd');
  }

  clearSeparatorData(streamName = ''): void {
    this.streams.update(streams => {
      streams.delete(streamName);
      return streams;
    });
  }

  private ownerOf(timestamp: number, streamName: string): DayOwner | undefined {
    return this.streams().get(streamName)?.get(dayOf(timestamp));
  }
}

const dayOf = (timestamp: number) => startOfDay(timestamp).getTime();
