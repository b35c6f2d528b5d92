import { hallPassTimeFormat } from '#domain/hall-pass/hall-pass-status.ts';

/** The time left as "4:07" or "1:04:07", or the overrun as "+0:30". */
export function kioskHallPassTimer(expire: Date, now: Date) {
  const time = hallPassTimeFormat(Math.floor(Math.abs(+expire - +now) / 1000));
  return now > expire
    ? ({ status: 'Overdue', tagColor: 'red', time: `+${time}` } as const)
    : ({ status: 'Active', tagColor: 'blue', time } as const);
}
