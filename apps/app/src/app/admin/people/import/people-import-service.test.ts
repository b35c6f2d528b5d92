/*
 * Runs whole imports through PeopleImportService against a test platform, then checks both the
 * reported progress and the records in `school`. Tests often change `school.people` directly to
 * set up a case, and call `upload`, which waits for the last progress value. Archiving is a
 * separate step: uploadList only reports who is missing, toImportSummary takes out those whom the
 * file still names, and archivePeople acts on the rest. Two tests need no platform and hand
 * made-up progress to toImportSummary.
 */
import { TestBed } from '@angular/core/testing';
import { provideStore } from '@ngrx/store';
import { createClient } from '@connectrpc/connect';
import { read, utils } from '@e965/xlsx';
import { firstValueFrom, lastValueFrom } from 'rxjs';
import { expect, it } from 'vitest';
import { SorlaPeopleManager } from '#generated/services/sorla_people_manager';
import { guessColumns, toUploadRow } from '#ui/list-uploader/map-columns.ts';
import type { UploadValues } from '#ui/list-uploader/upload-fields.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { groups } from '#local-platform/groups/groups.ts';
import { outbox } from '#local-platform/outbox.ts';
import { peopleAdminManager } from '#local-platform/people/people-admin-manager.ts';
import { peopleManager } from '#local-platform/people/people-manager.ts';
import { sorlaPeopleManager } from '#local-platform/people/sorla-people-manager.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { PEOPLE_IMPORT_FIELDS, checkPeopleRows } from './people-import-rows.ts';
import {
  type MissingPerson,
  NO_PROGRESS,
  type PeopleImportListState,
  PeopleImportService,
} from './people-import-service.ts';
import { toImportSummary } from './to-import-summary.ts';

/**
 * Each upload spreads its own options over these, so a test names only what differs. Without
 * useStudentIdAsId, uploadList sends no idField at all.
 */
const OPTIONS: PeopleImportListState = {
  defaultRole: 'STUDENT',
  updateOrSkip: 'skip',
  sendPinEmails: false,
  archiveUsers: false,
};

/**
 * The caller decides what the platform allows. Call this once per test and before any other
 * inject, because TestBed can't be configured again after its first injection.
 */
function signInAs(caller: string) {
  const services = [peopleAdminManager, peopleManager, sorlaPeopleManager];
  const { transport, school } = testPlatform(services, { caller });
  TestBed.configureTestingModule({
    providers: [provideStore(), { provide: GRPC_TRANSPORT, useValue: transport }],
  });
  const service = TestBed.inject(PeopleImportService);
  // Resolves to the final progress once the stream completes, and rejects if the call fails.
  const upload = (rows: UploadValues[], options?: Partial<PeopleImportListState>) =>
    lastValueFrom(service.uploadList({ ...OPTIONS, ...options }, rows));
  // A function rather than a list, so that people whom an upload has added are found too.
  return { transport, school, service, upload, everybody: () => [...school.people.values()] };
}

const wilma = { email: 'Wilma@mapleridge.example', name: 'Wilma Zuckmayer' };

it('skips or updates those who exist, and invites only the new', async () => {
  // The second row has no address, so only its ID number can find Theo. toGrade turns its "08"
  // into "8".
  const { school, upload } = signInAs('helen-marchetti');
  const rows = [wilma, { studentId: '20533', grade: '08' }];
  // Only the growth of the outbox counts, so mails that are already in it don't matter.
  const mails = outbox(school.region).length;

  expect(await upload(rows, { sendPinEmails: true })).toMatchObject({ created: 1, skipped: 1 });
  expect(school.people.get('theo-lindqvist')!.grade).toBe('7');
  // Wilma exists since the first upload, so both rows are updates now. `done` is the highest
  // reported index plus one, here 1 + 1.
  expect(await upload(rows, { sendPinEmails: true, updateOrSkip: 'update' })).toMatchObject({
    done: 2,
    totalProgress: 1,
    created: 0,
    updated: 2,
    refused: [],
  });
  // The row has no name, so namesOf adds none and "Theo" stays.
  expect(school.people.get('theo-lindqvist')).toMatchObject({ grade: '8', firstName: 'Theo' });
  // One mail for both uploads, although each asked for PIN emails: Wilma got hers when she was
  // created.
  expect(outbox(school.region)).toHaveLength(mails + 1);
});

it('finds people by their ID number first, so that a list can change addresses', async () => {
  const { school, upload, everybody } = signInAs('helen-marchetti');
  const [theo, leila] = ['theo-lindqvist', 'leila-haddad'].map(one => school.people.get(one)!);
  // Without a number of his own, Kofi can be found only by his address, and then takes over "k1".
  school.people.set('kofi-mensah', { ...school.people.get('kofi-mensah')!, studentId: '' });
  school.people.set('mei-tanaka', { ...school.people.get('mei-tanaka')!, isArchived: true });
  const { created, updated, refused } = await upload(
    [
      { studentId: theo!.studentId, email: 'theo@new.example' },
      { studentId: 'k1', email: school.people.get('kofi-mensah')!.email },
      { studentId: 'k2', email: leila!.email },
      { studentId: school.people.get('amara-okonkwo')!.studentId, email: leila!.email },
      // She was archived and returns to the school.
      { studentId: '20240', email: 'mei.tanaka@mapleridge.example', name: 'Mei Tanaka' },
    ],
    { updateOrSkip: 'update', useStudentIdAsId: true },
  );

  // Rows 2 and 3 both claim Leila's address, one with an unknown number and one with Amara's.
  // Neither may take it from her.
  const message = 'This email address belongs to another person';
  expect({ created, updated, refused }).toMatchObject({
    created: 1,
    updated: 2,
    refused: [
      { index: 2, message },
      { index: 3, message },
    ],
  });
  expect(school.people.get('theo-lindqvist')!.email).toBe('theo@new.example');
  expect(school.people.get('kofi-mensah')!.studentId).toBe('k1');
  // The archived record stays and a second one is added. A Map keeps the order of insertion, and
  // setting an existing key doesn't move it, so the archived one comes first.
  const records = everybody().filter(({ studentId }) => studentId === '20240');
  expect(records.map(({ isArchived }) => isArchived)).toEqual([true, false]);
});

it('adds people to the groups that their rows name, and refuses unknown ones', async () => {
  const { school, upload, everybody } = signInAs('helen-marchetti');
  const { created, refused } = await upload([
    { ...wilma, groups: ['robotics team', 'Chess Club'] },
    { email: 'zeno@mapleridge.example', name: 'Zeno Adler', groups: ['Chess Clb'] },
  ]);
  // Names of groups match regardless of case, but the misspelled "Chess Clb" refuses its whole
  // row: Zeno isn't created without the group.
  expect([created, refused]).toMatchObject([1, [{ index: 1 }]]);
  const { hash } = everybody().find(({ lastName }) => lastName === 'Zuckmayer')!;
  const joined = [...groups(school).values()].filter(({ members }) => members.has(hash));
  expect(joined.map(({ name }) => name)).toEqual(['Robotics Team', 'Chess Club']);
});

it("takes the school's own export back without a refusal", async () => {
  const { transport, upload, everybody } = signInAs('helen-marchetti');
  const chunks: Uint8Array[] = [];
  for await (const { info } of createClient(SorlaPeopleManager, transport).exportPeople({}))
    if (info.case === 'chunk') chunks.push(info.value);
  // `raw` keeps the values of a plain text file as text, so leading zeros aren't lost to number
  // parsing.
  const file = read(Buffer.concat(chunks), { raw: true });
  // With `header: 1`, each row is an array of cells. The first holds the column titles from which
  // guessColumns works, and the people start at the second.
  const grid = utils.sheet_to_json<string[]>(Object.values(file.Sheets)[0]!, { header: 1 });
  const columns = guessColumns(grid[0]!, PEOPLE_IMPORT_FIELDS);
  const rows = grid.slice(1).map((cells, index) => toUploadRow({ index, cells }, columns));
  expect(checkPeopleRows(rows, 'STUDENT').rowErrors).toEqual([]);

  const before = everybody();
  // Both modes run on the same school. Even "update" must leave each record equal to what it was,
  // so the export has to survive the way through the columns and toBulkPersonFields.
  for (const updateOrSkip of ['skip', 'update'] as const)
    expect(await upload(rows, { updateOrSkip })).toMatchObject({ created: 0, refused: [] });
  expect(everybody()).toEqual(before);
});

it('is refused to a teacher', async () => {
  // The failure isn't turned into progress. It passes through the stream, so the code of the call
  // can be read from the rejection.
  await expect(signInAs('clara-whitlock').upload([wilma])).rejects.toMatchObject({ code: 7 });
});

it('keeps a school manager to their school and to the roles below them', async () => {
  const { school, service, upload, everybody } = signInAs('bettina-krause');
  const own = school.people.get('bettina-krause')!.parentGroup!;
  // Somebody with a grade whose groups don't include the manager's own school.
  const stranger = everybody().find(one => one.grade && !one.parentGroup!.includes(own[0]!))!;
  const { refused, missing } = await upload(
    [
      wilma,
      { email: stranger.email, firstName: 'Changed' },
      { email: 'boss@ridgeline.example', name: 'New Boss', role: 'District Manager' },
    ],
    { updateOrSkip: 'update', archiveUsers: true },
  );

  expect(refused.map(({ index }) => index)).toEqual([1, 2]);
  // The row names no school, so the new person gets the manager's.
  expect(everybody().find(one => one.lastName === 'Zuckmayer')!.parentGroup).toEqual(own);
  const schools = missing.flatMap(({ personHash }) => school.people.get(personHash)!.parentGroup);
  expect([...new Set(schools)]).toEqual(own);
  // The hash is from the manager's school but the address is the stranger's. The pair is refused,
  // and a refusal comes back as one entry.
  expect(await service.archivePeople([{ ...missing[0]!, email: stranger.email }])).toHaveLength(1);
  // `toBe` compares identity: neither the refused row nor the refused archiving has put another
  // record in this place.
  expect(school.people.get(stranger.hash)).toBe(stranger);
});

it('archives only when asked, and nobody whose row was refused or removed', async () => {
  const { school, service, upload, everybody } = signInAs('helen-marchetti');
  // The first three student leaders each stand for one case, and `rest` are simply not in the
  // file.
  const [refused, removed, withoutEmail, ...rest] = everybody().filter(
    ({ role }) => role === 'STUDENT_LEADER',
  );
  // Without an address, this person takes the other path in archivePeople, which archives by hash
  // alone.
  school.people.set(withoutEmail!.hash, { ...withoutEmail!, email: '' });
  const source = { index: 0, cells: [] };
  // The number is Theo's and the address is another person's, so the backend refuses this row.
  const sent = [{ email: refused!.email, studentId: '20533', source }];
  const progress = await upload(sent, {
    defaultRole: 'STUDENT_LEADER',
    updateOrSkip: 'update',
    archiveUsers: true,
  });
  // The removed row holds nothing but an ID number, which is enough for toImportSummary to keep
  // that person.
  const { toArchive, rowsWithErrors } = toImportSummary(progress, sent, [
    { row: { studentId: removed!.studentId, source }, errors: 'Unknown role', recordIndex: 1 },
  ]);
  const archived = () => everybody().flatMap(({ hash, isArchived }) => (isArchived ? hash : []));
  expect(rowsWithErrors).toHaveLength(2);
  // archiveUsers alone archives nobody. The upload has only reported who is missing.
  expect(archived()).toEqual([]);

  // The result lists refusals, so an empty one means that all of them were archived.
  expect(await service.archivePeople(toArchive)).toEqual([]);
  expect(archived()).toEqual([withoutEmail!, ...rest].map(({ hash }) => hash));
});

it('archives nobody who has got the address of a missing person meanwhile', async () => {
  const { school, service } = signInAs('helen-marchetti');
  const [theo, mei] = ['theo-lindqvist', 'mei-tanaka'].map(one => school.people.get(one)!);
  // Theo moves to a new address and Mei takes his old one, while `missing` still has what the
  // import reported.
  school.people.set(theo!.hash, { ...theo!, email: 'theo@new.example' });
  school.people.set(mei!.hash, { ...mei!, email: theo!.email });
  const missing = { personHash: theo!.hash, email: theo!.email };
  const reason = 'This person has another email address now';
  // The hash and the address now point to different people, so the backend archives neither.
  expect(await service.archivePeople([missing])).toEqual([{ ...missing, reason }]);
  expect(school.people.get(mei!.hash)!.isArchived).toBe(false);

  // A backend may not return the hashes.
  expect(await service.archivePeople([{ ...missing, personHash: '' }])).toEqual([]);
  // Without a hash, the address alone decides, and it is Mei's now.
  expect(school.people.get(mei!.hash)!.isArchived).toBe(true);
});

it('says how many were imported without the address in their row, if any were', () => {
  const labelsFor = (withoutEmail: number) =>
    toImportSummary({ ...NO_PROGRESS, withoutEmail }, [], []).summaryRows.map(one => one.label);
  expect(labelsFor(2)).toContain('Without email, because somebody else has it');
  // A count of 0 adds no row, which leaves created, updated, skipped and not imported.
  expect(labelsFor(0)).toHaveLength(4);
});

// "777" matches "00777", because leading zeros are ignored. The names match without the accent,
// without the middle name and in the order "Lind, Zoé". A number of nothing but zeros matches
// nobody, not even the person without a number.
it.each([
  [{ studentId: '777' }, ['noor-haddad', 'nobody']],
  [{ email: 'zoe.lind', name: 'Zoe Lind' }, ['noor-haddad', 'nobody']],
  [{ email: 'zoe.lind', firstName: 'Zoé Ann', lastName: 'Lind' }, ['noor-haddad', 'nobody']],
  [{ email: 'zoe.lind', name: 'Lind, Zoé' }, ['noor-haddad', 'nobody']],
  [{ studentId: '000' }, ['zoe-lind', 'noor-haddad', 'nobody']],
])('keeps people whose number or name stands in the file: %j', (values, toArchive) => {
  // All three have an empty address, and some rows have none either. toImportSummary removes the
  // empty text from its sets, or such a row would keep everybody.
  const missing = [
    { personHash: 'zoe-lind', name: 'Zoé Maria Lind', studentId: '00777' },
    { personHash: 'noor-haddad', name: 'Noor Haddad', studentId: '00778' },
    { personHash: 'nobody', name: ' ', studentId: '' },
  ].map(one => ({ ...one, email: '', grade: '7' }) as MissingPerson);
  const row = { ...values, source: { index: 0, cells: [] } };
  const progress = { ...NO_PROGRESS, missing };
  const removed = [{ row, errors: 'Invalid email', recordIndex: 0 }];
  // A row protects its person whether it was sent or removed before.
  for (const summary of [
    toImportSummary(progress, [row], []),
    toImportSummary(progress, [], removed),
  ]) {
    expect(summary.toArchive.map(({ personHash }) => personHash)).toEqual(toArchive);
  }
});

it('stops where it is cancelled', async () => {
  const { school, service } = signInAs('helen-marchetti');
  const before = school.people.size;
  // Each number is different, so the shared name doesn't make these rows one person.
  const rows = Array.from({ length: 2000 }, (_, at) => ({ studentId: `n${at}`, name: 'New One' }));
  // firstValueFrom unsubscribes after the first progress, and that closes the call.
  await firstValueFrom(service.uploadList(OPTIONS, rows));
  // An import that was still running would have time to add more people here.
  await new Promise(resolve => setTimeout(resolve, 300));
  expect(school.people.size - before).toBeLessThan(rows.length);
});
