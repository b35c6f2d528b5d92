import { create } from '@bufbuild/protobuf';
import { toDateTime } from '#domain/date';
import { type HallPass, HallPassSchema, HallPassTypeSchema } from '#generated/hall_pass';
import { schoolData } from '../school.ts';
import { currentClass } from '../schedules/sections.ts';
import { personView } from '../people/person-view.ts';

const PASS_TYPES = [
  { name: 'Restroom', bannerHash: 'restroom', color: '#067488', defaultHallPassTime: 8 },
  { name: 'Health office', bannerHash: 'health', color: '#B43C6D', defaultHallPassTime: 10 },
  { name: 'Library', bannerHash: 'library', color: '#80579D', defaultHallPassTime: 25 },
  { name: 'Main office', bannerHash: 'office', color: '#8E6001', defaultHallPassTime: 10 },
  { name: 'Water fountain', bannerHash: 'fountain', color: '#1168C9', defaultHallPassTime: 5 },
  { name: 'Locker', bannerHash: 'hall', color: '#3A7463', defaultHallPassTime: 5 },
] as const;

/** Times in minutes from now. A pass without a teacher waits for approval. */
const PASSES: readonly [
  student: string,
  type: (typeof PASS_TYPES)[number]['name'],
  teacher: string,
  start: number,
  end?: number,
][] = [
  ['sam-bellweather', 'Restroom', 'clara-whitlock', -14, -8.2],
  ['jonas-kowalczyk', 'Restroom', 'clara-whitlock', -10.2],
  ['zuri-kamau', 'Library', 'ravi-menon', -6.9],
  ['amara-okonkwo', 'Health office', 'dele-adeyemi', -5.7],
  ['mateo-vargas', 'Water fountain', 'oskar-brandt', -1.4],
  ['theo-lindqvist', 'Restroom', 'dele-adeyemi', -1.1],
  ['noor-al-sayed', 'Library', 'clara-whitlock', 20],
  ['kofi-mensah', 'Restroom', '', 0],
  ['lucia-ferreira', 'Main office', '', 0],
];

/** The pass types, and the passes in the order in which they were asked for. */
export const hallPasses = schoolData(school => {
  const types = PASS_TYPES.map((type, index) =>
    create(HallPassTypeSchema, { ...type, id: index + 1, priority: index, active: true }),
  );
  const inMinutes = (minutes: number) =>
    toDateTime(new Date(school.seededAt.getTime() + minutes * 60_000));

  const passes: HallPass[] = [];
  for (const [studentHash, typeName, teacherHash, start, end = 480] of PASSES) {
    const student = school.people.get(studentHash);
    if (!student) continue;
    const author = school.people.get(teacherHash) ?? student;
    const type = types.find(({ name }) => name === typeName)!;
    passes.push(
      create(HallPassSchema, {
        id: passes.length + 1,
        typeId: type.id,
        recipientPersonView: personView(student),
        authorPersonView: personView(author),
        startDateTime: inMinutes(start),
        expiredDateTime: inMinutes(start + type.defaultHallPassTime),
        endedTime: inMinutes(end),
        ...(teacherHash && { approvalDate: inMinutes(Math.min(start, 0)) }),
        currentClass: currentClass(school, studentHash),
      }),
    );
  }
  return { types, passes };
});
