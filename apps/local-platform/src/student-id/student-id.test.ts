import { Code, ConnectError, createClient } from '@connectrpc/connect';
import { read, utils } from '@e965/xlsx';
import { zipSync } from 'fflate';
import { describe, expect, it } from 'vitest';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { StudentIdManager } from '#generated/services/student_id_manager';
import { SCHOOL_MORNING, clock } from '../clock.ts';
import { serveFiles } from '../hosted/serve-files.ts';
import { membershipLists } from '../membership-list/membership-lists.ts';
import { notificationsOf } from '../notifications/notify.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { bulkUpload, errorReportCalls } from './bulk-upload.ts';
import { idPhotoFiles } from './id-photos.ts';
import { idListCalls } from './list-calls.ts';
import { studentIdManager } from './student-id-manager.ts';

const [OWNER, TEACHER, THEO, MEI] = [
  'helen-marchetti',
  'clara-whitlock',
  'theo-lindqvist',
  'mei-tanaka',
] as const;
const PNG = new Uint8Array(
  Buffer.from(
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAAAAAA6fptVAAAACklEQVR4nGNgAAAAAgABSK+kcQAAAABJRU5ErkJggg==',
    'base64',
  ),
);

function setUp(settings: object = {}, caller: string = OWNER) {
  const services = [studentIdManager, idListCalls, bulkUpload, errorReportCalls];
  const { school, transportFor } = testPlatform(services, { caller, now: SCHOOL_MORNING });
  Object.assign(sorlaSettings(school).settings, settings);
  return {
    school,
    transportFor,
    as: (hash: string) => createClient(StudentIdManager, transportFor(hash)),
    upload: (by: string, path: string, bytes = PNG) =>
      idPhotoFiles.write!({ school, person: school.people.get(by)! }, path.split('/'), {
        type: 'image/png',
        bytes,
      }),
  };
}
type Client = ReturnType<ReturnType<typeof setUp>['as']>;
const photo = (newString: string) => ({ fileName: { newString } });

const STICKERS = ['Honor roll', 'Bus rider', 'Band'];

it('joins stickers by priority, the running pass and the class', async () => {
  const { school, as } = setUp();
  const lists = membershipLists(school);
  for (const list of [...lists.values()].filter(({ name }) => STICKERS.includes(name))) {
    lists.set(list.id, {
      ...list,
      assetPath: list.name,
      priority: -list.priority,
      members: [THEO],
    });
  }
  const id = await as(THEO).readStudentId({});
  expect(id.memberIcons.map(({ size }) => size['raw']!.path)).toEqual(['Bus rider', 'Honor roll']);
  expect(id).toMatchObject({ studentIdNumber: '20533', hallPasses: [{}] });
});

it('names the activity and the class that are running, and none after school', async () => {
  const { school, as } = setUp();
  const shown = async () =>
    (await as(THEO).readStudentId({})).currentClass.map(({ type, name }) => [type, name]);
  expect(await shown()).toEqual([
    ['FLEX', 'School newspaper'],
    ['BELL', 'English 7'],
  ]);
  sorlaSettings(school).featureToggle.flexTimeEnabled = false;
  expect(await shown()).toEqual([['BELL', 'English 7']]);
  clock.advance(9 * 3_600_000);
  expect(await shown()).toEqual([]);
});

const { PermissionDenied, InvalidArgument, AlreadyExists } = Code;
// prettier-ignore
it.each<[string, string, (client: Client) => Promise<unknown>, Code]>([
  ["reads another's ID", THEO, c => c.readStudentId({ personHash: MEI }), PermissionDenied],
  ['lists IDs', THEO, c => c.getSorlaStudentIds({}), PermissionDenied],
  ['unlocks their own ID', THEO, c => c.updateStudentId({ active: { newBool: true } }), PermissionDenied],
  ['changes their own number', THEO, c => c.updateStudentId({ studentIdNumber: { newString: '1' } }), PermissionDenied],
  ["wears another's photo", THEO, c => c.updateStudentId(photo(`${MEI}.svg`)), InvalidArgument],
  ["removes another's photo", THEO, c => c.deleteStudentIdImage({ personHash: MEI }), PermissionDenied],
  ['locks an ID', TEACHER, c => c.updateStudentId({ personHash: MEI, active: { newBool: false } }), PermissionDenied],
  ['starts a bulk job', TEACHER, c => c.bulkIdImageUpload({ jobId: 'a' }), PermissionDenied],
  ['gives a number twice', OWNER, c => c.updateStudentId({ personHash: MEI, studentIdNumber: { newString: '20533' } }), AlreadyExists],
])('refuses one who %s (%s)', async (_, caller, call, code) => {
  const { as } = setUp({ ID_UPLOAD_TEMP_PHOTO: true });
  const error: unknown = await call(as(caller)).catch((reason: unknown) => reason);
  expect(ConnectError.from(error).code).toBe(code);
});

it("marks a student's own photo as temporary until it is removed", async () => {
  const { school, as, upload } = setUp({ ID_UPLOAD_TEMP_PHOTO: true });
  upload(THEO, `raw/${THEO}.png`);
  await as(THEO).updateStudentId(photo(`${THEO}.png`));
  expect(await as(THEO).readStudentId({})).toMatchObject({
    fileName: `${THEO}.png`,
    tempPhoto: true,
  });

  await as(OWNER).deleteStudentIdImage({ personHash: THEO });
  expect(await as(THEO).readStudentId({})).toMatchObject({ fileName: '', tempPhoto: false });
  expect(idPhotoFiles.read(school, ['thumb', `${THEO}.png`])).toBeUndefined();
});

it('keeps hidden numbers out of the list, its filter and the export', async () => {
  const { as } = setUp({ HIDE_ID_NUM: true });
  const filter = {
    keyValues: { studentIdNumber: { values: { case: 'stringValue' as const, value: '20533' } } },
  };
  expect((await as(OWNER).getSorlaStudentIds({ filter })).totalSize).toBe(1);
  expect((await as(TEACHER).getSorlaStudentIds({ filter })).totalSize).toBe(0);
  let text = '';
  for await (const { info } of as(TEACHER).exportStudentIdList({})) {
    if (info.case === 'chunk') text += new TextDecoder().decode(info.value);
  }
  expect(text).toContain('Lindqvist');
  expect(text).not.toMatch(/20533|ID Number/);
});

it('lists and counts everybody but parents, in the order of both names', async () => {
  const { as } = setUp();
  const orderBy = { field: 'lastName', direction: 'asc' };
  const { items, totalSize } = await as(OWNER).getSorlaStudentIds({ orderBy });
  const people = items.map(({ item }) => item!);
  const roles = new Set(people.map(({ roleType }) => roleType));
  expect([roles.has('TEACHER'), roles.has('PARENT')]).toEqual([true, false]);
  const { active, inactive } = await as(OWNER).getStudentIdStatusCounts({});
  expect(active + inactive).toBe(totalSize);

  const names = people.map(({ lastName, firstName }) => `${lastName}, ${firstName}`);
  expect(names).toEqual(names.toSorted(new Intl.Collator('en').compare));
});

describe('a bulk upload', () => {
  const GRACE = 'grace-thornbury';

  it('unpacks archives, compares numbers as texts and reports what failed', async () => {
    const { school, as, upload, transportFor } = setUp({}, GRACE);
    const archive = zipSync({
      'photos/00123.PNG': PNG,
      'photos/123.png': PNG,
      'photos/.hidden': PNG,
      '1234.png': new Uint8Array(2_000_000),
    });
    upload(GRACE, 'temp/job/all.zip', new Uint8Array(archive));
    upload(GRACE, 'temp/job/12345.jpg', new TextEncoder().encode('<html>'));
    await as(GRACE).bulkIdImageUpload({ jobId: 'job' });
    clock.advance(2000);

    expect(school.people.get('owen-park')!.photoFilename).toBe('owen-park.png');
    const result = JSON.parse(notificationsOf(school, GRACE)[0]!.metadata) as { reportId: string };
    expect(result).toMatchObject({ success: 1, failed: 3 });
    const reports = createClient(StatsReportManager, transportFor(GRACE));
    const { signedUrl } = await reports.downloadErrorReport({ id: result.reportId });
    const file = await serveFiles([school.region], new Request(`http://host${signedUrl}`));
    const sheet = read(await file.arrayBuffer()).Sheets['Errors']!;
    expect(utils.sheet_to_json(sheet, { header: 1 }).slice(1)).toEqual([
      ['123.png', 'Unknown ID number 123'],
      ['1234.png', 'The photo is larger than 1 MB'],
      ['12345.jpg', 'The file is not a .jpg or .png image'],
    ]);
  });

  it('matches names with accents, and reports those that several photos have', async () => {
    const { school, as, upload } = setUp();
    // Like a Mac, which writes UTF-8 without saying so.
    const accents = Buffer.from('José Núñez.png'.normalize('NFD')).toString('latin1');
    const old = 'Zoé.png';
    const photos = { [`7A/${accents}`]: PNG, [old]: PNG, '7A/1.png': PNG, '7B/1.PNG': PNG };
    upload(OWNER, 'temp/job/all.zip', new Uint8Array(zipSync(photos)));
    const rows = [
      { personhash: THEO, fileName: 'José Núñez.png' },
      { personhash: 'leila-haddad', fileName: old },
      { personhash: MEI, fileName: '1.png' },
      { personhash: 'kofi-mensah', fileName: '1.png' },
    ];
    const photoOf = (hash: string) => school.people.get(hash)!.photoFilename;
    const before = [photoOf(MEI), photoOf('kofi-mensah')];
    await as(OWNER).bulkIdImageUpload({ jobId: 'job', rows });
    clock.advance(2000);

    expect([THEO, 'leila-haddad'].map(photoOf)).toEqual([`${THEO}.png`, 'leila-haddad.png']);
    expect([photoOf(MEI), photoOf('kofi-mensah')]).toEqual(before);
    expect(JSON.parse(notificationsOf(school, OWNER)[0]!.metadata)).toMatchObject({
      success: 2,
      failed: 2,
    });
  });

  it('follows the rows of a template, and changes nothing once it is cancelled', async () => {
    const { school, as, upload } = setUp();
    upload(OWNER, 'temp/a/20533.png');
    upload(OWNER, 'temp/b/20533.png');
    await as(OWNER).bulkIdImageUpload({ jobId: 'a', isCanceled: true });
    const rows = [{ personhash: MEI, fileName: '20533.png' }];
    await as(OWNER).bulkIdImageUpload({ jobId: 'b', rows });
    clock.advance(2000);
    expect([THEO, MEI].map(hash => school.people.get(hash)!.photoFilename)).toEqual([
      `${THEO}.svg`,
      `${MEI}.png`,
    ]);
  });
});
