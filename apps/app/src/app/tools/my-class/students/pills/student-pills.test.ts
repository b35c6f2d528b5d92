import { expect, it } from 'vitest';
import { FlexCheckinStatus } from '#domain/report/report-filters.ts';
import type { MyClassStudent, PastAssignment } from '../../state/my-class-types.ts';
import { checkInPill } from './student-pills.ts';

const MEI = { personHash: 'mei-tanaka' } as MyClassStudent;
const atActivity = (status: FlexCheckinStatus) =>
  ({ ...MEI, flexTimeActivity: { instance: {}, status } }) as MyClassStudent;
const CHECK_IN = { label: 'Class attendance', assignedAt: new Date() } as PastAssignment;

it.each([
  ['of a class', MEI, [], undefined],
  ['of a class who was checked in on the page', MEI, [CHECK_IN], 'Check-ins'],
  ['of an activity who has not come', atActivity(FlexCheckinStatus.ABSENT), [], 'Not checked in'],
  ['of an activity who is there', atActivity(FlexCheckinStatus.IN), [], 'Check-ins'],
])('a student %s has the right check-in pill', (_who, student, checkIns, heading) => {
  expect(checkInPill(student, checkIns)?.heading).toBe(heading);
});
