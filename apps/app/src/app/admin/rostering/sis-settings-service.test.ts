/*
 * Runs the settings service against a local platform whose connection can break, and compares what
 * the platform stores with what the page shows. `openSettings` builds both and hands out the
 * controls: names put into `lost` or `lostAnswers` make those calls fail, and `methods` is the
 * platform's own state. Tests write to `methods` directly to play a colleague, which the page
 * doesn't notice until it reads again. Most scenarios break a save, restore the connection by
 * clearing the sets, and then save once more.
 */
import { EnvironmentInjector, createEnvironmentInjector, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { beforeEach, expect, it, vi } from 'vitest';
import { RosteringMethod, SisType } from '#domain/sis/sis-type.ts';
import type { SisSettings } from '#domain/sis/sis-settings.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { publisher } from '#local-platform/rostering/publisher.ts';
import { sis } from '#local-platform/rostering/sis.ts';
import { sisCalls } from '#local-platform/rostering/sis-calls.ts';
import { sorlaManager } from '#local-platform/sorla/sorla-manager.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SftpAccountService } from './save/sftp-account-service.ts';
import { SisSettingsService } from './sis-settings-service.ts';

const { ONE_ROSTER, SFTP } = RosteringMethod;

// `void` keeps the spy from being returned. Vitest would take a returned function for a cleanup
// and call it after each test.
beforeEach(() => void vi.spyOn(console, 'error').mockReturnValue());

/** The settings of Maple Ridge, which uses OneRoster. The named calls fail, or only their answers. */
async function openSettings(caller = 'helen-marchetti') {
  const lost = new Set<string>();
  const lostAnswers = new Set<string>();
  // Two kinds of loss need telling apart. A call in `lost` doesn't reach the platform, so nothing
  // changes there. A call in `lostAnswers` has done its work, but the page sees the same error and
  // can't know that.
  const loseCalls: Interceptor = next => async request => {
    const { localName } = request.method;
    const answer = lost.has(localName) ? undefined : await next(request);
    if (answer && !lostAnswers.has(localName)) return answer;
    const error = new ConnectError('The answer was lost', Code.DeadlineExceeded);
    if (!answer?.stream) throw error;
    // A stream breaks after its first message: that one is delivered, and the error comes when the
    // reader asks for the next. A reader that stops after one message doesn't see the error.
    const cutOff = async function* () {
      for await (const message of answer.message) {
        yield message;
        throw error;
      }
    };
    return { ...answer, message: cutOff() };
  };
  const { school, transport } = testPlatform([publisher, sisCalls, sorlaManager], {
    caller,
    interceptors: [loseCalls],
  });
  // Lives outside `visit`, so what one page stores is still there for the next, as it would be
  // after a reload.
  const stored = new Map<string, unknown>();
  const storage = {
    getItem: (key: string) => Promise.resolve(stored.get(key) ?? null),
    setItem: (key: string, value: unknown) => Promise.resolve(!!stored.set(key, value)),
    removeItem: (key: string) => Promise.resolve(void stored.delete(key)),
  };
  // Stands for the user's answer to the account question: true creates an account, false saves
  // without one, and undefined cancels the save. Tests change the answer between saves.
  const choose = vi.fn((): Promise<boolean | undefined> => Promise.resolve(true));
  TestBed.configureTestingModule({
    providers: [
      { provide: SystemAlertModalService, useValue: { choose } },
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: SorlaFacade, useValue: { sorlaInfo: () => school } },
      { provide: UserStorage, useValue: storage },
    ],
  });
  /** Opens the page, or opens it again, as after a reload. */
  async function visit() {
    // A child injector gives each visit new instances of both services, so their signals start
    // afresh, while the transport and the storage are shared through TestBed.
    const page = createEnvironmentInjector(
      [SisSettingsService, SftpAccountService],
      TestBed.inject(EnvironmentInjector),
    );
    const service = page.get(SisSettingsService);
    // Before the settings are loaded, `stored()` is empty, and the tests would start from blank
    // settings.
    await vi.waitFor(() => expect(service.isLoaded()).toBe(true));
    return service;
  }
  const { methods } = sis(school);
  return { service: await visit(), visit, choose, lost, lostAnswers, methods };
}

it('goes on rostering when the connection is lost during a save', async () => {
  const { service, lost, methods } = await openSettings();
  const draft = { ...service.stored()[ONE_ROSTER]!, url: 'https://other.example' };
  lost.add('updateSIS').add('activateRosteringMethod');

  expect(await service.save(draft)).toBe(false);
  expect(methods.get(ONE_ROSTER)?.active).toBe(true);
  // The call didn't arrive, so the old address must still be stored. The second save below shows
  // that the failed one leaves nothing behind that blocks it.
  expect(methods.get(ONE_ROSTER)?.url).toContain('sis');
  expect(service.activeMethod()).toBe(ONE_ROSTER);

  lost.clear();
  expect(await service.save(draft)).toBe(true);
  expect(methods.get(ONE_ROSTER)).toMatchObject({ active: true, url: 'https://other.example' });
});

it('goes back to the method of a colleague when another one cannot replace it', async () => {
  const { service, lost, methods } = await openSettings();
  await service.setMethodStatus(false);
  service.rosteringMethod.set(SFTP);
  // SFTP has no settings yet, so this sends no call. It sets the page's switch, which the first
  // save then reads to decide whether to activate the method.
  await service.setMethodStatus(true);
  // The page still believes that no method is active. The save reads the settings again and
  // thereby learns which method it replaces and has to restore.
  methods.set(ONE_ROSTER, { ...methods.get(ONE_ROSTER)!, active: true });
  lost.add('generateSorlaSFTPGoUser');

  expect(await service.save(service.blankSettings(SFTP))).toBe(false);
  // Matching an array also compares its length, so the SFTP settings must be gone again, not just
  // inactive.
  expect([...methods.values()]).toMatchObject([{ rosteringMethod: ONE_ROSTER, active: true }]);
});

it.each([true, false])('keeps the switch that is set to %s during a save', async isOn => {
  const { service, methods } = await openSettings();
  await service.setMethodStatus(!isOn);
  // Not awaited, so that the switch changes while the save is under way. A save sends `active`
  // along with everything else and would write back the old value if the two didn't take turns.
  const save = service.save({ ...service.stored()[ONE_ROSTER]!, url: 'https://other.example' });
  await Promise.all([save, service.setMethodStatus(isOn)]);
  expect(methods.get(ONE_ROSTER)).toMatchObject({ active: isOn, url: 'https://other.example' });
  expect(service.methodStatus()).toBe(isOn);
});

it('still shows rostering as on when switching it off and on again has failed', async () => {
  const { service, lost } = await openSettings();
  lost.add('deactivateAllRosteringMethods').add('activateRosteringMethod');
  // The second call expects to fall back to `!isOn`, which is false here, but rostering was on
  // before both. The state therefore has to come from the stored settings.
  await Promise.all([service.setMethodStatus(false), service.setMethodStatus(true)]);
  expect(service.methodStatus()).toBe(true);
});

it('switches off what is switched off while its account is being created', async () => {
  const { service, methods } = await openSettings();
  await service.setMethodStatus(false);
  service.rosteringMethod.set(SFTP);
  await service.setMethodStatus(true);
  let switchOff: Promise<void> | undefined;
  // Switches off at the moment when the platform stores the new settings, in the middle of the
  // save. The replacement serves one call, so the inner `set` reaches the real map.
  vi.spyOn(methods, 'set').mockImplementationOnce((name, settings) => {
    switchOff = service.setMethodStatus(false);
    return methods.set(name, settings);
  });
  expect(await service.save(service.blankSettings(SFTP))).toBe(true);
  // The switch waits behind the save, which doesn't wait for it in turn, so it needs its own
  // await.
  await switchOff;
  expect(methods.get(SFTP)?.active).toBe(false);
  expect(service.activeMethod()).toBeUndefined();
  expect(service.methodStatus()).toBe(false);
});

it('keeps what a colleague has changed since the form was opened', async () => {
  const { service, methods } = await openSettings();
  const draft = { ...service.stored()[ONE_ROSTER]!, url: 'https://mine.example' };
  // `active` belongs here too: for a method that the page already knows, a save takes it from the
  // settings just read and not from the draft.
  const theirs = { studentRostering: false, schoolId: 'theirs', active: false };
  methods.set(ONE_ROSTER, { ...methods.get(ONE_ROSTER)!, ...theirs });
  expect(await service.save(draft)).toBe(true);
  expect(methods.get(ONE_ROSTER)).toMatchObject({ ...theirs, url: 'https://mine.example' });
});

// In the first case the colleague's connection stays, as the user changed something else. In the
// second the user's own type and client ID win together. `studentRostering: false` survives in
// both.
it.each([
  { mine: { staffRostering: true }, sisType: SisType.CLEVER, clientId: 'theirs' },
  { mine: { sisType: SisType.Q, clientId: 'mine' }, sisType: SisType.Q, clientId: 'mine' },
])('saves $mine while a colleague connects another SIS', async ({ mine, ...connection }) => {
  const { service, methods } = await openSettings();
  const draft = { ...service.stored()[ONE_ROSTER]!, ...mine };
  const theirs = { sisType: SisType.CLEVER, clientId: 'theirs', studentRostering: false };
  methods.set(ONE_ROSTER, { ...methods.get(ONE_ROSTER)!, ...theirs });
  expect(await service.save(draft)).toBe(true);
  expect(methods.get(ONE_ROSTER)).toMatchObject({ ...theirs, ...mine, ...connection });
});

it('asks for an SFTP account until there is one, and again only after it was deleted', async () => {
  const { service, visit, lost, methods } = await openSettings();
  await service.setMethodStatus(false);
  service.rosteringMethod.set(SFTP);
  const draft = service.blankSettings(SFTP);
  lost.add('generateSorlaSFTPGoUser');

  expect(await service.save(draft)).toBe(false);
  // Settings without an account would be of no use, so the failed first save has to remove them
  // again.
  expect(methods.has(SFTP)).toBe(false);

  lost.clear();
  expect(await service.save(draft)).toBe(true);
  const account = service.sftpCredentials();
  expect(account?.password).toBeTruthy();
  expect(await service.save(draft)).toBe(true);
  // `toBe` compares identity: the same object shows that the second save created no new account.
  expect(service.sftpCredentials()).toBe(account);

  await service.setMethodStatus(true);
  expect(methods.get(SFTP)?.active).toBe(true);
  await service.setMethodStatus(false);
  expect(service.rosteringMethod()).toBe(SFTP);
  // A new page has no former choice to keep. OneRoster comes first among the editable methods, so
  // SFTP can win here only through its `lastModified` mark.
  expect((await visit()).rosteringMethod()).toBe(SFTP);

  expect(await service.delete(SFTP)).toBe(true);
  // Deleting moves the page to OneRoster. The save below still concerns SFTP, because the draft
  // names its own method.
  expect(service.rosteringMethod()).toBe(ONE_ROSTER);
  expect(await service.save(draft)).toBe(true);
  expect(service.sftpCredentials()?.password).toMatch(/./);
  expect(service.sftpCredentials()).not.toEqual(account);
});

/** The calls of a first save that replaces another method, in their order. */
const STEPS = ['deactivateAllRosteringMethods', 'updateSIS', 'generateSorlaSFTPGoUser'] as const;
/**
 * Gives 3 × 2 × 2 = 12 cases: each step, lost before it arrives or after it has worked, with a
 * connection that is back in time to undo the save or not.
 */
const CUTS = STEPS.flatMap(step =>
  ['before', 'after'].flatMap(moment =>
    ['at once', 'later'].map(returns => ({ step, moment, returns })),
  ),
);

it.each(CUTS)(
  'survives a connection that is lost $moment $step and returns $returns',
  async ({ step, moment, returns }) => {
    const { service, lost, lostAnswers, methods } = await openSettings();
    service.rosteringMethod.set(SFTP);
    await service.setMethodStatus(true);
    (moment === 'before' ? lost : lostAnswers).add(step);
    if (returns === 'later') lost.add('deleteSIS').add('activateRosteringMethod');

    expect(await service.save(service.blankSettings(SFTP))).toBe(false);
    // OneRoster stays off if it was stopped and couldn't be started again. If the very call that
    // stops it didn't arrive, it is still running.
    const isStopped = returns === 'later' && !(step === STEPS[0] && moment === 'before');
    expect(methods.get(ONE_ROSTER)!.active).toBe(!isStopped);
    // The page can't tell whether the stopping call arrived. With `returns` set to later it
    // therefore shows no active method, even in the one case where OneRoster still runs.
    expect(service.activeMethod()).toBe(returns === 'later' ? undefined : ONE_ROSTER);
    expect(service.methodStatus()).toBe(true);

    for (const calls of [lost, lostAnswers]) calls.clear();
    expect(await service.save(service.blankSettings(SFTP))).toBe(true);
    expect(service.sftpCredentials()?.password).toBeTruthy();
    // A map keeps its insertion order, so OneRoster comes first and SFTP second.
    expect([...methods.values()].map(({ active }) => active)).toEqual([false, true]);
    expect(service.activeMethod()).toBe(SFTP);
  },
);

it.each(['updateSIS', 'generateSorlaSFTPGoUser'])(
  'still creates the SFTP account after the answer to %s was lost and the page reloaded',
  async call => {
    const { service, visit, lost, lostAnswers, methods } = await openSettings();
    lostAnswers.add(call);
    // The connection doesn't return in time to delete the settings again.
    lost.add('deleteSIS').add('activateRosteringMethod');
    expect(await service.save(service.blankSettings(SFTP))).toBe(false);
    expect(methods.has(SFTP)).toBe(true);

    for (const calls of [lost, lostAnswers]) calls.clear();
    const reloaded = await visit();
    // The settings are stored already, but that doesn't prove that there is an account, so this
    // save still has to create one.
    expect(await reloaded.save(reloaded.stored()[SFTP]!)).toBe(true);
    const account = reloaded.sftpCredentials();
    expect(account?.password).toBeTruthy();
    expect(await reloaded.save(reloaded.stored()[SFTP]!)).toBe(true);
    expect(reloaded.sftpCredentials()).toBe(account);
  },
);

it('keeps the SFTP account that a colleague has created after the first save was interrupted', async () => {
  const { service, visit, choose, lost, methods } = await openSettings();
  lost.add('updateSIS');
  expect(await service.save(service.blankSettings(SFTP))).toBe(false);
  lost.clear();
  methods.set(SFTP, { ...methods.get(ONE_ROSTER)!, rosteringMethod: SFTP });

  const reloaded = await visit();
  lost.add('generateSorlaSFTPGoUser');
  expect(await reloaded.save(reloaded.stored()[SFTP]!)).toBe(false);
  // These settings are the colleague's, so undoing the failed save must not delete them.
  expect(methods.has(SFTP)).toBe(true);
  const changed = { ...reloaded.stored()[SFTP]!, termSourcedIds: ['spring'] };
  choose.mockResolvedValue(undefined);
  expect(await reloaded.save(changed)).toBe(false);
  expect(methods.get(SFTP)?.termSourcedIds).not.toEqual(['spring']);
  choose.mockResolvedValue(false);
  // Creating an account would still fail here, so the success shows that none was requested.
  expect(await reloaded.save(changed)).toBe(true);
  expect(reloaded.sftpCredentials()).toBeUndefined();

  // There may be no account at all, so the next save asks again.
  lost.clear();
  choose.mockResolvedValue(true);
  const later = await visit();
  expect(await later.save(later.stored()[SFTP]!)).toBe(true);
  expect(later.sftpCredentials()?.password).toBeTruthy();
  // Forgets the recorded calls but keeps the answer, so the check below covers just the last save.
  choose.mockClear();
  expect(await later.save(later.stored()[SFTP]!)).toBe(true);
  expect(choose).not.toHaveBeenCalled();
});

it('leaves a method on that a colleague has set up after the first save was interrupted', async () => {
  const { service, lost, methods } = await openSettings();
  await service.setMethodStatus(false);
  service.rosteringMethod.set(SFTP);
  lost.add('updateSIS');
  expect(await service.save(service.blankSettings(SFTP))).toBe(false);
  lost.clear();
  methods.set(SFTP, { ...methods.get(ONE_ROSTER)!, rosteringMethod: SFTP, active: true });
  // The page knows of no SFTP settings and its switch is off. `active` still ends up true, because
  // the settings just read have it on.
  expect(await service.save(service.blankSettings(SFTP))).toBe(true);
  expect(methods.get(SFTP)!.active).toBe(true);
});

it.each([true, false])(
  'saves what was switched off again, if the call that switched it on has arrived: %s',
  async hasArrived => {
    const { service, lost, lostAnswers, methods } = await openSettings();
    const opened = { ...service.stored()[ONE_ROSTER]!, archiveMissingStudents: false };
    // All saves below share this signal, so a later one can tell the user's own unanswered changes
    // from those of a colleague.
    const versions = signal<readonly SisSettings[]>([opened]);
    const terms = { termSourcedIds: ['FA2026'], grades: ['6'] };
    (hasArrived ? lostAnswers : lost).add('updateSIS');
    expect(await service.save({ ...opened, archiveMissingStudents: true }, versions)).toBe(false);
    await service.saveClassRosters(terms, versions);
    // The correction is lost, too, and this time the call doesn't arrive.
    lost.add('updateSIS');
    expect(await service.save(opened, versions)).toBe(false);

    for (const calls of [lost, lostAnswers]) calls.clear();
    const { termSourcedIds, grades } = opened;
    methods.set(ONE_ROSTER, { ...methods.get(ONE_ROSTER)!, schoolId: 'theirs' });
    await service.saveClassRosters({ termSourcedIds, grades }, versions);
    expect(methods.get(ONE_ROSTER)).toMatchObject({ termSourcedIdsNull: true, gradesNull: true });
    // The draft equals what was opened, so comparing these two alone would find no change and
    // could leave the archiving on that an earlier call had stored.
    expect(await service.save(opened, versions)).toBe(true);
    const expected = { archiveMissingStudents: false, schoolId: 'theirs' };
    expect(methods.get(ONE_ROSTER)).toMatchObject(expected);
  },
);

it('stores which classes are synced without the other changes', async () => {
  const { service, methods } = await openSettings();
  // An empty list is a choice as well: `gradesNull` becomes false, unlike in settings where
  // nothing was chosen.
  await service.saveClassRosters({ termSourcedIds: ['FA2026'], grades: [] });
  expect(methods.get(ONE_ROSTER)).toMatchObject({
    clientSecret: 'secret-of-maple-ridge-middle-school',
    classListRostering: true,
    termSourcedIds: ['FA2026'],
    termSourcedIdsNull: false,
    gradesNull: false,
  });
});

it('keeps the classes that a colleague has chosen meanwhile', async () => {
  const { service, methods } = await openSettings();
  const termSourcedIds = ['FA2026'];
  await service.saveClassRosters({ termSourcedIds, grades: ['6'] });
  methods.set(ONE_ROSTER, { ...methods.get(ONE_ROSTER)!, grades: ['6', '7'] });
  // The page last knew grade 6, so the user has added 8 and the colleague 7. Merging both
  // additions gives 6, 7 and 8.
  await service.saveClassRosters({ termSourcedIds, grades: ['6', '8'] });
  expect(methods.get(ONE_ROSTER)!.grades).toEqual(['6', '7', '8']);
});

it('switches off what belongs to people who are no longer rostered', async () => {
  const { service, methods } = await openSettings();
  const draft = { ...service.stored()[ONE_ROSTER]!, classListRostering: true };
  // The teachers' option stays on, but class lists need both roles and go off with the students.
  await service.save({ ...draft, studentRostering: false });
  expect(methods.get(ONE_ROSTER)).toMatchObject({
    updateExistingStudents: false,
    updateExistingTeachers: true,
    classListRostering: false,
  });
});

it('lets an owner leave a method that only we can set up', async () => {
  const { service, methods } = await openSettings();
  await service.setMethodStatus(false);
  methods.set('SIS_API', { ...methods.get(ONE_ROSTER)!, rosteringMethod: 'SIS_API', active: true });
  service.reload();
  await vi.waitFor(() => expect(service.rosteringMethod()).toBe('SIS_API'));

  // `SIS_API` isn't among the editable methods, so the page doesn't stay on it once it is off, but
  // falls back to OneRoster, which has settings.
  await service.setMethodStatus(false);
  expect(methods.get('SIS_API')?.active).toBe(false);
  expect(service.rosteringMethod()).toBe(ONE_ROSTER);
});

it('says that a sync has started, although its call ends before the sync does', async () => {
  const { service, lostAnswers } = await openSettings('robin-vale');
  const success = vi.spyOn(TestBed.inject(SystemAlertSnackBarService), 'success');
  // The stream breaks after its first message, which is all that `startSync` waits for, so the
  // user must see the success message.
  lostAnswers.add('republish');
  await service.startSync('sis_sync', 'Started');
  expect(success).toHaveBeenCalledExactlyOnceWith('Started');
});
