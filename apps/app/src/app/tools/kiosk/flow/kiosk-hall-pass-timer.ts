/** The time left as "4:07" or "1:04:07", or the overrun as "+0:30". */
export function kioskHallPassTimer(expire: Date, now: Date) {
  const seconds = Math.floor(Math.abs(+expire - +now) / 1000);
  const [hours, minutes] = [Math.floor(seconds / 3600), Math.floor(seconds / 60) % 60];
  const twoDigits = (count: number) => String(count).padStart(2, '0');
  const time = `${hours ? `${hours}:${twoDigits(minutes)}` : minutes}:${twoDigits(seconds % 60)}`;
  return now > expire
    ? ({ status: 'Overdue', tagColor: 'red', time: `+${time}` } as const)
    : ({ status: 'Active', tagColor: 'blue', time } as const);
}
