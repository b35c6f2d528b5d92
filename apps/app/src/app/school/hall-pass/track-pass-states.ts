import { type Signal, computed, linkedSignal } from '@angular/core';
import { startOfMinute } from 'date-fns';
import type { HallPassWithType } from '#generated/hall_pass';
import { SECOND } from '#ui/time/inject-now.ts';
import { type HallPassDashboardItem, mapHallPassToDashboardItem } from './pass-status.ts';

interface Tracked {
  readonly passes: readonly HallPassWithType[];
  readonly rows: readonly HallPassDashboardItem[];
  /** When the states were computed. */
  readonly time: number;
  /** The next time at which a pass changes its state. */
  readonly nextChange: number;
}

/** Returns the passes with their current states. Only rows whose state changes are updated. */
export function trackPassStates(
  passes: Signal<readonly HallPassWithType[]>,
  now: Signal<Date>,
): Signal<readonly HallPassDashboardItem[]> {
  const tracked = linkedSignal<readonly [Tracked['passes'], Date], Tracked>({
    source: () => [passes(), now()],
    computation([passes, now], previous) {
      const before = previous?.value.passes === passes ? previous.value : undefined;
      const time = now.getTime();
      // The time goes back when the device's clock is set.
      if (before && time >= before.time && time < before.nextChange) return before;
      const rows = passes.map((pass, index) => {
        const [row, old] = [mapHallPassToDashboardItem(pass, now), before?.rows[index]];
        return old?.status.state === row.status.state ? old : row;
      });
      const changes = rows.flatMap(changeTimes).filter(change => change > time);
      return { passes, rows, time, nextChange: Math.min(...changes) };
    },
  });
  return computed(() => tracked().rows);
}

const changeTimes = ({ status: { start, expire, end } }: HallPassDashboardItem) => [
  Number(start && startOfMinute(start)),
  Number(expire) + SECOND,
  Number(end),
];
