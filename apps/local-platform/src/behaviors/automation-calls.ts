import type { HandlerContext } from '@connectrpc/connect';
import { AutoResetFrequency } from '#domain/behavior/automation-rules.ts';
import { Permission } from '#domain/role/permission.ts';
import { isEnumValue } from '#domain/type/enum-value.ts';
import type { Automation, AutomationAction } from '#generated/automation';
import { AutomationActionManager } from '#generated/services/automation_action_manager';
import { AutomationManager } from '#generated/services/automation_manager';
import { SorlaManager } from '#generated/services/sorla_manager';
import { callerOf } from '../caller.ts';
import { visiblePeople } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import type { Person, School } from '../school.ts';
import { automationGroups, automationSteps, countersOf, newCounter } from './automations.ts';
import { MANAGERS } from './behavior-rights.ts';
import { consequenceTypes } from './behavior-types.ts';
import { ensureValid } from './catalogue.ts';

const READERS = [...MANAGERS, Permission.PBIS_VIEW_REPORTS] as const;

const stepsOf = (school: School, groupId: number) =>
  automationSteps(school)
    .all()
    .filter(({ automationId }) => automationId === groupId)
    .sort((a, b) => a.threshold - b.threshold);

/** Without hashes, sets the counters of all students. An empty list sets none. */
function setCounters(
  school: School,
  candidates: readonly Person[],
  groupIds: readonly number[],
  value: number,
  hashes?: readonly string[],
) {
  ensureValid(value >= 0, 'A counter cannot be negative');
  const chosen = hashes && new Set(hashes);
  const counters = groupIds.map(id => countersOf(school, id));
  const people = candidates.filter(({ hash, role, isArchived }) =>
    chosen
      ? chosen.has(hash)
      : (role.startsWith('STUDENT') && !isArchived) || counters.some(one => one.has(hash)),
  );
  for (const counts of counters) {
    for (const { hash } of people) counts.set(hash, newCounter(value));
  }
  return { totalUpdated: counters.length * people.length };
}

const groupAccess = {
  listAutomations: READERS,
  getAutomation: READERS,
  createAutomation: MANAGERS,
  updateAutomation: MANAGERS,
  deleteAutomation: MANAGERS,
  resetAutomationCount: MANAGERS,
  resetAllAutomations: MANAGERS,
  resetAllAutomationsForPeople: MANAGERS,
} as const;

export const automationCalls = platformService(AutomationManager, groupAccess, school => {
  const groups = automationGroups(school);

  function save(group: Automation | undefined, id = group?.id ?? 0): Automation {
    ensureValid(group, 'The automation group is missing');
    ensureValid(group.name.trim(), 'An automation group needs a name');
    const isKnown = group.autoReset.every(one => isEnumValue(AutoResetFrequency, one.frequency));
    ensureValid(isKnown, 'invalid frequency');
    // Applies the resets that were due under the old schedule before the new one starts.
    if (id) countersOf(school, id);
    return groups.save({ ...group, id, sorlaId: school.id });
  }

  const usesInactiveConsequence = ({ id }: Automation) =>
    stepsOf(school, id).some(
      ({ consequenceId }) => !consequenceTypes(school).find(consequenceId?.value ?? 0)?.active,
    );

  const visibleTo = (context: HandlerContext) => visiblePeople(school, callerOf(context));

  return {
    listAutomations: ({ active, onlyDisabledConsequence }) => ({
      automations: groups
        .all()
        .filter(group => group.active || !active)
        .filter(group => !onlyDisabledConsequence || usesInactiveConsequence(group)),
    }),
    getAutomation: ({ id }) => groups.require(id),
    createAutomation: ({ automation }) => save(automation, 0),
    updateAutomation: ({ automation }) => save(automation, groups.require(automation?.id ?? 0).id),
    deleteAutomation({ id }) {
      groups.remove(id);
      for (const step of stepsOf(school, id)) automationSteps(school).remove(step.id);
      return {};
    },
    resetAutomationCount({ id, hashes }, context) {
      setCounters(school, visibleTo(context), [id], 0, hashes.length ? hashes : undefined);
      return {};
    },
    resetAllAutomations: ({ automationIds, counterValue }, context) =>
      setCounters(school, visibleTo(context), automationIds, counterValue),
    resetAllAutomationsForPeople: ({ automationIds, counterValue, personHashes }, context) =>
      setCounters(school, visibleTo(context), automationIds, counterValue, personHashes),
  };
});

const stepAccess = {
  listAutomationActions: READERS,
  getAutomationAction: READERS,
  createAutomationAction: MANAGERS,
  updateAutomationAction: MANAGERS,
  deleteAutomationAction: MANAGERS,
} as const;

export const stepCalls = platformService(AutomationActionManager, stepAccess, school => {
  const steps = automationSteps(school);

  function view(step: AutomationAction): AutomationAction {
    const type = consequenceTypes(school).recorded(step.consequenceId!.value);
    return {
      ...step,
      consequenceName: type.name,
      consequenceIconType: type.iconType,
      consequenceIconColor: type.iconColor,
      consequenceCategoryId: type.categoryId,
    };
  }

  function save(step: AutomationAction | undefined, id: number): AutomationAction {
    ensureValid(step && step.threshold > 0, 'An automation needs a threshold');
    automationGroups(school).require(step.automationId);
    consequenceTypes(school).require(step.consequenceId?.value ?? 0);
    return view(steps.save({ ...step, id }));
  }

  return {
    listAutomationActions: ({ automationId }) => ({
      automationActions: stepsOf(school, automationId).map(view),
    }),
    getAutomationAction: ({ id }) => view(steps.require(id)),
    createAutomationAction: ({ automationAction }) => save(automationAction, 0),
    updateAutomationAction: ({ automationAction: step }) =>
      save(step, steps.require(step?.id ?? 0).id),
    deleteAutomationAction({ id }) {
      steps.remove(id);
      return {};
    },
  };
});

export const counterResetCall = platformService(
  SorlaManager,
  { resetAutomationCounters: [Permission.SORLA_ACCOUNT_MANAGE] },
  school => ({
    resetAutomationCounters() {
      const groupIds = automationGroups(school)
        .all()
        .map(({ id }) => id);
      setCounters(school, [...school.people.values()], groupIds, 0);
      return {};
    },
  }),
);
