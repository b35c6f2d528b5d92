import { create } from '@bufbuild/protobuf';
import { AutoResetFrequency, resetsBetween } from '#domain/behavior/automation-rules.ts';
import { AutomationActionSchema, AutomationSchema } from '#generated/automation';
import { clock } from '../clock.ts';
import { peopleAtStart } from '../people/people-at-start.ts';
import { type School, schoolData } from '../school.ts';
import { SeededType } from './behavior-types.ts';
import { createCatalogue } from './catalogue.ts';

export const TARDY_POLICY = { id: 1, name: 'Tardy Policy' } as const;

const GROUPS = [
  {
    ...TARDY_POLICY,
    description: 'Agreed at the August staff meeting',
    active: true,
    triggers: { behaviors: [{ id: SeededType.TARDY }] },
    autoReset: [{ frequency: AutoResetFrequency.MONTHLY }],
  },
  { id: 2, name: 'Phone Policy', triggers: { behaviors: [{ id: SeededType.PHONE }] } },
];

const STEPS = [
  {
    automationId: TARDY_POLICY.id,
    name: 'Second tardy',
    threshold: 2,
    consequenceId: { value: SeededType.WARNING },
  },
  {
    automationId: TARDY_POLICY.id,
    name: 'Third tardy',
    threshold: 3,
    consequenceId: { value: SeededType.LUNCH },
    completeByDays: { value: 2 },
    repeatStep: true,
    repeatEvery: { value: 2 },
    enableNotes: true,
    note: 'This is ${behaviorName} number ${behaviorCount}, so you have a ${consequenceName}.',
  },
  {
    automationId: 2,
    name: 'Repeated phone use',
    threshold: 3,
    consequenceId: { value: SeededType.WARNING },
  },
];

export const automationGroups = schoolData(({ id: sorlaId, isNew }) =>
  createCatalogue(
    'automation group',
    (isNew ? [] : GROUPS).map(group => create(AutomationSchema, { ...group, sorlaId })),
  ),
);

export const automationSteps = schoolData(({ isNew }) =>
  createCatalogue(
    'automation',
    (isNew ? [] : STEPS).map((step, index) =>
      create(AutomationActionSchema, { ...step, id: index + 1 }),
    ),
  ),
);

/**
 * Counts the triggers of one student. A reset replaces it, so that records from before no longer
 * lower the student's count when they are deleted.
 */
export interface Counter {
  count: number;
  /** When a manager has set it. Records from before don't count. */
  readonly setAt?: Date;
  /**
   * The IDs of the consequences that the steps have assigned, by step and count. If the count falls
   * and rises again, nobody gets them twice.
   */
  assigned?: Map<string, number>;
}

export const newCounter = (count: number): Counter => ({ count, setAt: clock.now() });

/** For a record that was deleted, or no longer counts. */
export function lowerCounters(counters: readonly Counter[] = []): void {
  for (const counter of counters) counter.count = Math.max(0, counter.count - 1);
}

/** The counters by group ID. The first students start with 2, 1, 4 and 3 tardies, and so on. */
const counters = schoolData(school => {
  const { isNew, seededAt } = school;
  const students = peopleAtStart(school).filter(({ role }) => role === 'STUDENT');
  const counts = new Map(
    students.slice(0, 24).map(({ hash }, index) => [hash, { count: [2, 1, 4, 3][index % 4]! }]),
  );
  return new Map<number, { counts: Map<string, Counter>; readAt: Date }>(
    isNew ? [] : [[TARDY_POLICY.id, { counts, readAt: seededAt }]],
  );
});

/**
 * Returns a group's counters by the student's hash, for reading and changing. Due resets are
 * applied first.
 */
export function countersOf(school: School, groupId: number): Map<string, Counter> {
  const now = clock.now();
  const { autoReset } = automationGroups(school).require(groupId);
  const { counts = new Map<string, Counter>(), readAt = now } = counters(school).get(groupId) ?? {};
  if (autoReset.some(entry => resetsBetween(entry, readAt, now))) counts.clear();
  counters(school).set(groupId, { counts, readAt: now });
  return counts;
}
