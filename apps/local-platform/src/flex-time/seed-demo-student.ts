import { isSameDay } from 'date-fns/isSameDay';
import { subDays } from 'date-fns/subDays';
import { periodStart } from '#domain/flex-time/flex-period.ts';
import type { School } from '../school.ts';
import { DEMO_STUDENT } from '../seed/demo-student.ts';
import type { FlexStore } from './flex-store.ts';
import { CLOSED_VARIANT } from './seeded-periods.ts';

/**
 * Gives the demo student no activity in today's last period, a registration and an assignment in
 * the next two, and none in one whose deadline has passed.
 */
export function settleDemoStudent({ people, seededAt: now }: School, store: FlexStore): void {
  if (!people.has(DEMO_STUDENT)) return;
  const coming = [...store.periods.values()].filter(period => periodStart(period) > now);
  const today = coming.filter(period => isSameDay(periodStart(period), now));
  const later = coming.filter(period => !today.includes(period));
  for (const period of [today.at(-1), later[CLOSED_VARIANT]]) {
    if (period) store.registrations.get(period.id)!.delete(DEMO_STUDENT);
  }
  for (const [index, { id: periodId }] of later.slice(0, 2).entries()) {
    const { id: instanceId } = [...store.instances.values()].find(
      instance => instance.periodId === periodId,
    )!;
    store.registrations.get(periodId)!.set(DEMO_STUDENT, {
      id: ++store.lastId,
      periodId,
      instanceId,
      personHash: DEMO_STUDENT,
      byHash: DEMO_STUDENT,
      date: subDays(now, 1),
      cannotUnregister: index === 1,
    });
  }
}
