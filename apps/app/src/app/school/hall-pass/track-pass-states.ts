import { type Signal, computed, linkedSignal } from '@angular/core';
import { startOfMinute } from 'date-fns';
import type { HallPassWithType } from '#generated/hall_pass';
import { SECOND } from '#ui/time/inject-now.ts';
import { type HallPassDashboardItem, mapHallPassToDashboardItem } from './pass-status.ts';

interface Tracked {
  readonly passes: readonly HallPassWithType[];
  readonly rows: readonly HallPassDashboardItem[];
  /** No pass changes its state before this time. */
  readonly nextChange: number;
}

/** The passes with their states. A tick changes nothing unless it changes a state, and then only that row. */
export function trackPassStates(
  passes: Signal<readonly HallPassWithType[]>,
  now: Signal<Date>,
): Signal<readonly HallPassDashboardItem[]> {
  const tracked = linkedSignal<readonly [Tracked['passes'], Date], Tracked>({
    source: () => [passes(), now()],
    computation([passes, now], previous) {
      const before = previous?.value.passes === passes ? previous.value : undefined;
      if (before && now.getTime() < before.nextChange) return before;
      const rows = passes.map((pass, index) => {
        const [row, old] = [mapHallPassToDashboardItem(pass, now), before?.rows[index]];
        return old?.status.state === row.status.state ? old : row;
      });
      const changes = rows.flatMap(changeTimes).filter(time => time > now.getTime());
      return { passes, rows, nextChange: Math.min(...changes) };
    },
  });
  return computed(() => tracked().rows);
}

const changeTimes = ({ status: { start, expire, end } }: HallPassDashboardItem) => [
  Number(start && startOfMinute(start)),
  Number(expire) + SECOND,
  Number(end),
];
