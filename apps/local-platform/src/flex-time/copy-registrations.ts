import type { RestrictionCode } from '#domain/restriction/restriction-error.ts';
import { clock } from '../clock.ts';
import type { School } from '../school.ts';
import {
  type StoredInstance,
  type StoredRegistration,
  flexStore,
  registrationsFor,
  registrationsIn,
} from './flex-store.ts';
import { judgePlacement } from './judge-placement.ts';
import { announcePlaced } from './place-people.ts';

/** Unlike missing seats, these refusals also count for students who had a place before. */
const DECISIVE: readonly RestrictionCode[] = [
  'NO_PARTY',
  'NO_REGISTRATION',
  'NOT_A_STUDENT',
  'OTHER_SCHOOL',
];

/** Registers the wanted students of an activity for its copy in another period. */
export function copyRegistrations(
  school: School,
  { from, to, byHash }: { from: StoredInstance; to: StoredInstance; byHash: string },
  isWanted: (registration: StoredRegistration) => boolean,
): void {
  const store = flexStore(school);
  const inPeriod = registrationsIn(school, to.periodId);
  const copied: StoredRegistration[] = [];
  for (const { checkin, ...registration } of registrationsFor(school, from).filter(isWanted)) {
    const student = school.people.get(registration.personHash);
    if (!student || student.isArchived) continue;
    // Ask for one student at a time, because those who are placed can exclude the next.
    const [verdict] = judgePlacement(school, to, [student]);
    if (verdict!.refusals.some(({ code }) => DECISIVE.includes(code))) continue;
    const copy = {
      ...registration,
      id: ++store.lastId,
      periodId: to.periodId,
      instanceId: to.id,
      date: clock.now(),
    };
    inPeriod.set(student.hash, copy);
    copied.push(copy);
  }
  announcePlaced(school, to, copied, byHash);
}
