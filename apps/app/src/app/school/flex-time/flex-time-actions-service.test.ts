import { Injector } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { addDays } from 'date-fns';
import { of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { AuthService } from '#app/session/auth/auth-service.ts';
import { testSession } from '#app/session/testing/test-session.ts';
import type { PeopleSelectorSummaryData } from '#app/shared/people-selector/outcome-data.ts';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';
import { toDate, toDateTime } from '#domain/date/proto-date-converters.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import {
  SystemAlertCloseEventType,
  type SystemAlertModalData,
} from '#ui/alert-modal/system-alert-modal-data.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { assignmentCalls, validationCalls } from '#local-platform/flex-time/assignment-calls.ts';
import { flexStore } from '#local-platform/flex-time/flex-store.ts';

import { peopleCollection } from '#local-platform/people/people-collection.ts';
import { FlexActivityAssignService } from './flex-activity-assign-service.ts';
import { FlexTimeActionsService } from './flex-time-actions-service.ts';

const { CLOSE, CLOSE_ICON, CONFIRM } = SystemAlertCloseEventType;
const [CLARA, HELEN] = ['clara-whitlock', 'helen-marchetti'] as const;
const [MEI, IVO, KOFI] = ['mei-tanaka', 'ivo-petrov', 'kofi-mensah'] as const;
const [SAM, LEILA] = ['sam-bellweather', 'leila-haddad'] as const;
const FLEX_3 = 503;
const [QUIET_STUDY, CHESS] = [101, 104] as const;

/**
 * Signs in, moves the coming period to the next day, so that it is still to come in the last minute
 * of a day, and removes its registrations. Answers the dialogs one after the other.
 */
async function setUp(email: string) {
  const services = [assignmentCalls, validationCalls, peopleCollection];
  const { regions } = await testSession(services);
  await TestBed.inject(AuthService).login(`${email.replace('-', '.')}@mapleridge.example`, 'maple');
  const school = regions.flatMap(({ schools }) => schools).find(({ people }) => people.has(MEI))!;
  const { activities, instances, periods, registrations } = flexStore(school);
  const period = periods.get(FLEX_3)!;
  Object.assign(period.date!, toDate(addDays(school.seededAt, 1)));
  const inPeriod = registrations.get(FLEX_3)!;
  inPeriod.clear();

  const instanceOf = (activityId: number) =>
    [...instances.values()].find(one => one.activityId === activityId && one.periodId === FLEX_3)!
      .id;
  const register = (personHash: string, activityId: number, cannotUnregister = false) =>
    inPeriod.set(personHash, {
      id: 1,
      periodId: FLEX_3,
      instanceId: instanceOf(activityId),
      personHash,
      byHash: HELEN,
      date: new Date(),
      cannotUnregister,
    });

  const dialogs: SystemAlertModalData[] = [];
  const answers: SystemAlertCloseEventType[] = [];
  vi.spyOn(TestBed.inject(SystemAlertModalService), 'open').mockImplementation(data => {
    dialogs.push(data);
    return Promise.resolve({ closed: of({ type: answers.shift() }) } as never);
  });
  const summaries: PeopleSelectorSummaryData[] = [];
  const picks: string[][] = [];
  const openSummary = (data: PeopleSelectorSummaryData) => {
    summaries.push(data);
    return Promise.resolve(picks.shift() ?? []);
  };
  const snackBar = TestBed.inject(SystemAlertSnackBarService);
  const snackbars = [vi.spyOn(snackBar, 'success'), vi.spyOn(snackBar, 'error')] as const;
  const injector = Injector.create({
    providers: [
      { provide: FlexActivityAssignService },
      { provide: FlexTimeActionsService },
      { provide: PeopleSelectorService, useValue: { openSummary } },
    ],
    parent: TestBed.inject(Injector),
  });
  const actions = injector.get(FlexTimeActionsService);
  const assign = (...people: string[]) =>
    actions.assign({
      activityId: instanceOf(QUIET_STUDY),
      periodId: FLEX_3,
      selectedPeople: people.map(personHash => ({ personHash, displayName: personHash })),
    });
  return {
    actions,
    activities,
    answers,
    assign,
    dialogs,
    inPeriod,
    instanceOf,
    picks,
    register,
    assigner: injector.get(FlexActivityAssignService),
    period,
    snackbars,
    summaries,
  };
}

const rowsOf = ({ errorsData }: PeopleSelectorSummaryData) =>
  errorsData.map(({ hash, status, reasons }) => [hash, status, reasons[0]]);

it('places who can be placed, and then those whom the user picks from the rest', async () => {
  const { activities, assign, inPeriod, picks, register, summaries, snackbars } =
    await setUp(CLARA);
  Object.assign(activities.get(QUIET_STUDY)!, {
    restriction: { ...activities.get(105)!.restriction, grades: ['7', '8'] },
  });
  register(LEILA, CHESS);
  register(SAM, CHESS, true);
  picks.push([IVO, LEILA]);
  const placed = await assign(MEI, KOFI, IVO, LEILA);

  expect(rowsOf(summaries[0]!)).toEqual([
    [KOFI, 'error', 'Grade restriction'],
    [IVO, 'error', 'Grade restriction'],
    [LEILA, 'error', 'Registered to another activity'],
    [MEI, 'success', 'Assigned'],
  ]);
  expect([...placed].sort()).toEqual([IVO, LEILA, MEI].sort());
  expect([...inPeriod.keys()].sort()).toEqual([IVO, LEILA, MEI, SAM].sort());
  expect(snackbars[0]).toHaveBeenCalledWith('Student(s) successfully assigned');
});

it.each([
  ['accepts', [CONFIRM], [LEILA]],
  ['declines', [CLOSE], []],
])('replaces a registration only if the user %s', async (_what, answer, expected) => {
  const { answers, assign, dialogs, register } = await setUp(CLARA);
  register(LEILA, CHESS);
  answers.push(...answer);
  expect(await assign(LEILA)).toEqual(expected);
  expect(dialogs).toMatchObject([
    {
      heading: 'This student is already registered to another activity',
      confirmActionBtn: 'Assign',
    },
  ]);
});

it('leaves assignments to administrators', async () => {
  for (const [who, button, expected] of [
    [CLARA, 'Close', []],
    [HELEN, 'Assign', [LEILA]],
  ] as const) {
    TestBed.resetTestingModule();
    const { answers, assign, dialogs, register } = await setUp(who);
    register(LEILA, CHESS, true);
    answers.push(CONFIRM);
    expect(await assign(LEILA)).toEqual(expected);
    expect(dialogs[0]).toMatchObject({ confirmActionBtn: button });
  }
});

it('asks about each refusal of one person until the user stops', async () => {
  const { activities, answers, assign, dialogs } = await setUp(CLARA);
  const quietStudy = activities.get(QUIET_STUDY)!;
  Object.assign(quietStudy, {
    restriction: activities.get(105)!.restriction,
    registrationLimit: -1,
  });
  answers.push(CLOSE, CLOSE_ICON);
  expect(await assign(IVO)).toEqual([]);
  expect(dialogs.map(({ heading, closeBtn }) => [heading, closeBtn])).toEqual([
    ['Assignment denied', 'Assign anyway'],
    ['Activity is full', 'Assign anyway'],
  ]);
  answers.push(CLOSE, CLOSE);
  expect(await assign(IVO)).toEqual([IVO]);
});

it('offers no second try for people who can never take part', async () => {
  const { assign, dialogs, summaries } = await setUp(HELEN);
  expect(await assign(CLARA)).toEqual([]);
  expect(dialogs).toMatchObject([{ heading: 'Assignment denied', closeBtn: '' }]);
  expect(await assign(CLARA, MEI)).toEqual([MEI]);
  expect(summaries).toMatchObject([
    { displayOnly: true, errorsData: [{ hash: CLARA, readonly: true }, { hash: MEI }] },
  ]);
});

it('names those who were placed when it knows only their hashes', async () => {
  const { actions, instanceOf, register, summaries } = await setUp(CLARA);
  register(LEILA, CHESS, true);
  const request = { activityId: instanceOf(QUIET_STUDY), periodId: FLEX_3 };
  expect(
    await actions.assign({ ...request, hashes: [MEI, LEILA], bypassRestrictions: true }),
  ).toEqual([MEI]);
  expect(summaries[0]!.errorsData).toMatchObject([
    { name: 'Mei Tanaka', status: 'success' },
    { name: 'Leila Haddad', status: 'error', reasons: ['Assigned to another activity'] },
  ]);
});

it('says why the platform refuses the call, and places nobody', async () => {
  const { assign, period, snackbars } = await setUp(CLARA);
  period.teacherRegistrationDeadline = { $typeName: 'common.DateTime', ...toDateTime(new Date()) };
  expect(await assign(MEI, IVO)).toEqual([]);
  expect(snackbars[1]).toHaveBeenCalledWith('The registration deadline has passed');
});

it('saves chosen people without questions, and names only those who were placed', async () => {
  const { assigner, dialogs, instanceOf, register, summaries } = await setUp(CLARA);
  register(LEILA, CHESS);
  const saved: unknown[] = [];
  assigner.activityAssignmentSuccess$.subscribe(people => saved.push(people));
  const [mei, ivo, leila] = [MEI, IVO, LEILA].map(personHash => ({
    personHash,
    displayName: personHash,
  }));
  await assigner.onPeopleSelectSave([mei!, ivo!], instanceOf(QUIET_STUDY), true);
  expect(dialogs).toMatchObject([
    { heading: 'Activity Registered!', message: 'mei-tanaka, ivo-petrov' },
  ]);
  await assigner.onPeopleSelectSave([leila!], instanceOf(QUIET_STUDY), false);
  expect(rowsOf(summaries[0]!)).toEqual([[LEILA, 'error', 'Registered to another activity']]);
  expect(saved).toEqual([[mei, ivo]]);
});
