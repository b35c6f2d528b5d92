import { type MessageInitShape, create } from '@bufbuild/protobuf';
import { addMinutes } from 'date-fns/addMinutes';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import type { HallPassErrorType } from '#domain/hall-pass/hall-pass-error-type.ts';
import { HallPassStatus, passStatusOf } from '#domain/hall-pass/hall-pass-status.ts';
import { type DateTime, DateTimeSchema } from '#generated/common';
import {
  type HallPass,
  HallPassBlackOutSchema,
  HallPassSchema,
  type HallPassType,
  HallPassTypeSchema,
} from '#generated/hall_pass';
import { clock } from '../clock.ts';
import { currentClass } from '../schedules/sections.ts';
import { personView } from '../people/person-view.ts';
import { type School, schoolData } from '../school.ts';

/** A pass with the data for which its message has no fields. */
export interface StoredPass extends HallPass {
  /** The hash of the person who created the pass: a teacher, the student or a kiosk. */
  readonly creatorHash?: string;
  /** The record to which the pass belongs, as in "behavior:17". It ends when that is taken back. */
  source?: string;
  /** The class or user list from which the student was picked. */
  readonly listId?: number;
  /** The time at which the request expires if nobody answers it. */
  requestDeadline?: Date;
  deniedByHash?: string;
  /** The ID of the blackout schedule that refused it. */
  readonly deniedByBlackout?: number;
  /** The ID of the no-party group that refused it. */
  readonly deniedByNoParty?: number;
  /** The rules against which staff have assigned it. */
  overriddenRules?: readonly HallPassErrorType[];
  /**
   * The IDs of the passes beside which staff have assigned it, although the students are to be kept
   * apart. If these were planned, they start all the same.
   */
  besidePassIds?: readonly number[];
  manuallyUpdatedAt?: DateTime;
  isArchived?: boolean;
}

/** Whether its student is neither out nor can leave with it any more. */
export function isOver(pass: StoredPass): boolean {
  const { state } = passStatusOf(pass, clock.now());
  return state === HallPassStatus.ENDED || state === HallPassStatus.DENIED;
}

/** An archived pass no longer counts, unless its student may still be out or leave with it. */
export const isTakenBack = (pass: StoredPass): boolean => !!pass.isArchived && isOver(pass);

export const dateTimeOf = (date: Date): DateTime => create(DateTimeSchema, toDateTime(date));

/** Returns the fields of a pass that describe the student's class when it starts. */
export function classFields(school: School, studentHash: string, start: Date) {
  const section = currentClass(school, studentHash, start);
  return { currentClass: section, currentClasses: section ? [section] : [] };
}

type TypeInit = MessageInitShape<typeof HallPassTypeSchema>;
const OPEN = { selfIssue: true, availableInKiosk: true };

// prettier-ignore
const PASS_TYPES: readonly [name: string, icon: string, color: string, minutes: number, TypeInit][] = [
  ['Restroom', 'restroom', '#067488', 8, OPEN],
  ['Health office', 'health', '#B43C6D', 10, { ...OPEN, ignoreBlackout: true, ignoreLimits: true }],
  ['Library', 'library', '#80579D', 25, { selfIssue: true, requireTeacherApproval: true }],
  ['Main office', 'office', '#8E6001', 10, { restriction: { roles: ['TEACHER', 'MANAGER', 'OWNER'] } }],
  ['Water fountain', 'fountain', '#1168C9', 5, { ...OPEN, manuallyEndPass: { value: false } }],
  ['Locker', 'hall', '#3A7463', 5, { selfIssue: true, dailyPassLimit: 1 }],
  ['Athletics', 'athletics', '#C2410C', 15, { active: false }],
];

/** Times in minutes from now. */
const PASSES: readonly [
  student: string,
  type: string,
  teacher: string,
  start: number | 'requested',
  end?: number,
][] = [
  ['sam-bellweather', 'Restroom', 'clara-whitlock', -14, -8.2],
  ['jonas-kowalczyk', 'Restroom', 'clara-whitlock', -10.2],
  ['zuri-kamau', 'Library', 'ravi-menon', -6.9],
  ['amara-okonkwo', 'Health office', 'dele-adeyemi', -5.7],
  ['mateo-vargas', 'Water fountain', 'mira-solberg', -1.4, 3.6],
  ['theo-lindqvist', 'Restroom', 'clara-whitlock', -1.1],
  ['noor-al-sayed', 'Library', 'clara-whitlock', 20],
  ['kofi-mensah', 'Restroom', 'clara-whitlock', 'requested'],
  ['lucia-ferreira', 'Main office', 'ravi-menon', 'requested'],
];

const NOTES: Readonly<Record<string, string>> = {
  'amara-okonkwo': 'Headache since the second period',
  'noor-al-sayed': 'Returning the atlases',
};

/** The seeded passes and requests last this long, so that there is always something to see. */
const SEEDED_MINUTES = 480;

/** They are inactive, so that passes can be created at any time. */
const BLACKOUTS = [
  ['Morning announcements', '08:00:00', '08:10:00'],
  ['Exam week', '09:00:00', '12:00:00'],
  ['Lunch changeover', '12:25:00', '12:35:00'],
  ['Last ten minutes', '14:50:00', '15:00:00'],
  ['Fire drill', '13:30:00', '14:00:00'],
] as const;

function seedPasses(school: School, types: readonly HallPassType[]) {
  const inMinutes = (minutes: number) =>
    dateTimeOf(new Date(school.seededAt.getTime() + minutes * 60_000));

  const passes: StoredPass[] = [];
  for (const [studentHash, typeName, teacherHash, when, end = SEEDED_MINUTES] of PASSES) {
    const student = school.people.get(studentHash);
    const teacher = school.people.get(teacherHash);
    if (!student || !teacher) continue;
    const type = types.find(({ name }) => name === typeName)!;
    const isRequest = when === 'requested';
    const start = isRequest ? 0 : when;
    passes.push({
      ...create(HallPassSchema, {
        id: passes.length + 1,
        typeId: type.id,
        recipientPersonView: personView(student),
        authorPersonView: personView(teacher),
        note: NOTES[studentHash] ?? '',
        startDateTime: inMinutes(start),
        expiredDateTime: inMinutes(start + type.defaultHallPassTime),
        endedTime: inMinutes(end),
        ...(end < 0 && { endedByPersonView: personView(teacher) }),
        ...(isRequest
          ? { studentCreated: true, requestedByPersonView: personView(student) }
          : { approvalDate: inMinutes(Math.min(start, 0)) }),
        ...classFields(school, studentHash, addMinutes(school.seededAt, start)),
      }),
      creatorHash: isRequest ? studentHash : teacherHash,
      ...(isRequest && { requestDeadline: addMinutes(school.seededAt, SEEDED_MINUTES) }),
    });
  }
  return passes;
}

const seedTypes = (): HallPassType[] =>
  PASS_TYPES.map(([name, bannerHash, color, defaultHallPassTime, rules], index) => ({
    ...create(HallPassTypeSchema, rules),
    id: index + 1,
    priority: index,
    active: rules.active ?? true,
    name,
    bannerHash,
    color,
    defaultHallPassTime,
  }));

/** The pass types, the blackout schedules, and the passes in the order of their creation. */
export const hallPasses = schoolData(school => {
  const types = seedTypes();
  /** As they last were. Reports still name them. */
  const deletedTypes: HallPassType[] = [];
  const blackouts = (school.isNew ? [] : BLACKOUTS).map(([name, startTime, endTime], index) =>
    create(HallPassBlackOutSchema, {
      id: index + 1,
      weekday: 'EVERYDAY',
      name,
      startTime,
      endTime,
      hallPassBlackOutSchedule: [{ startTime, endTime }],
      blockMonday: true,
      blockTuesday: true,
      blockWednesday: true,
      blockThursday: true,
      blockFriday: true,
    }),
  );
  let lastId = 100;
  return {
    types,
    deletedTypes,
    blackouts,
    passes: seedPasses(school, types),
    newId: () => ++lastId,
  };
});

/** The type of a pass as it is now, or as it last was before it was deleted. */
export function typeOf(school: School, { typeId }: StoredPass): HallPassType | undefined {
  const { types, deletedTypes } = hallPasses(school);
  const isMeant = ({ id }: HallPassType) => id === typeId;
  return types.find(isMeant) ?? deletedTypes.find(isMeant);
}
