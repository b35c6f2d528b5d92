/*
 * Tests the management calls and their neighbours through clients, on a platform with all loaded
 * services. `signIn` builds that platform for a named caller and puts an image among the assets. A
 * table of calls that must be refused comes first; the tests after it check what the dashboard
 * shows, what a deletion stops, which profile fields a manager can change and where new images
 * appear.
 */
import { type Transport, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { StatusCode } from '#generated/common';
import { Profile } from '#generated/services/profile';
import { SmsAdmin } from '#generated/services/sms_admin';
import { SorlaManager } from '#generated/services/sorla_manager';
import { SorlaRoles } from '#generated/services/sorla_roles';
import { assets } from '../file-upload/assets.ts';
import { clock } from '../clock.ts';
import { loadServices } from '../load-services.ts';
import { personFields } from '../people/person-view.ts';
import { pastReports } from '../scheduled-reports/past-reports.ts';
import { keepRunning } from '../scheduled-reports/run-due-reports.ts';
import { drawCrest } from '../sorla/draw-crest.ts';
import { sorlaInfo, sorlaRecord } from '../sorla/sorla-record.ts';
import { testPlatform } from '../test-platform.ts';

const services = await loadServices();
const OTHER = 'fairhollow-high-school';
const DAY = 24 * 3_600_000;

function signIn(caller: string) {
  const { school, transport } = testPlatform(services, { caller });
  const bytes = new TextEncoder().encode(drawCrest(1));
  assets(school).set('assets/new.svg', { type: 'image/svg+xml', bytes });
  return { school, transport, client: createClient(SorlaManager, transport) };
}

const manager = (transport: Transport) => createClient(SorlaManager, transport);

// A row holds the caller, the words for the title of the test, and the call. The call receives the
// transport instead of a finished client, so that a row can address any service.
it.each<[string, string, (transport: Transport) => Promise<unknown>]>([
  ['helen-marchetti', 'read the dashboard', t => manager(t).getSorlaDashboard2({})],
  [
    'marcus-oyelaran',
    'add a district',
    t => manager(t).upsertSorlaDistrict({ district: { name: 'A' } }),
  ],
  [
    'marcus-oyelaran',
    'add a partner',
    t => manager(t).upsertSorlaPartner({ partner: { name: 'A' } }),
  ],
  ['helen-marchetti', 'raise the SMS quota', t => createClient(SmsAdmin, t).addMessageBlock({})],
  [
    'helen-marchetti',
    "change another Sorla's logo",
    t => manager(t).updateSorlaImage({ sorlaHash: OTHER, asset: 'assets/new.svg' }),
  ],
  [
    'helen-marchetti',
    'join the beta',
    t =>
      manager(t).updateUserSorlaSettings({
        setting: [{ keyName: 'FEATURE_ROLLOUT_ENABLE_BETA', value: 'true' }],
      }),
  ],
  [
    'helen-marchetti',
    'change a fixed role',
    t => createClient(SorlaRoles, t).setFeedPermittableRole({ roleType: 'OWNER' }),
  ],
  ['ravi-menon', 'reset the user lists', t => manager(t).resetUserLists({})],
  ['theo-lindqvist', 'remove a link', t => manager(t).removeSorlaLink({ id: 1 })],
  [
    'theo-lindqvist',
    "change a teacher's picture",
    t =>
      createClient(Profile, t).updateProfileImage({
        personHash: 'clara-whitlock',
        asset: 'assets/new.svg',
      }),
  ],
])('does not let %s %s', async (caller, _, call) => {
  // The message of a `ConnectError` starts with its code in brackets, so this matches the code. A
  // call that fails for another reason, such as invalid input, doesn't pass the test.
  await expect(call(signIn(caller).transport)).rejects.toThrow('permission_denied');
});

it('gives a district manager their Sorlas without the commercial figures', async () => {
  const { sorla: rows } = await signIn('dana-whitfield').client.getSorlaDashboard2({});
  // The names are cut to 11 characters, the length of 'Alder Creek', so this checks both that
  // there are exactly three rows and that all belong together.
  expect(rows.map(({ name }) => name.slice(0, 11))).toEqual(Array(3).fill('Alder Creek'));
  // The server leaves these fields out for anyone but a super administrator, and the client then
  // reads the protobuf defaults: empty strings and 0.
  const { partner, hubSpotId, smsCount, healthScoreStatsEntries } = rows[1]!;
  expect([partner, hubSpotId, smsCount]).toEqual(['', '', 0]);
  expect(healthScoreStatsEntries.map(({ value }) => value.case)).not.toContain('scoreValue');
});

it('shows a renamed district on the dashboard, and keeps it while it has Sorlas', async () => {
  const { client } = signIn('robin-vale');
  await client.upsertSorlaDistrict({ district: { id: 1, name: 'Cedar Unified' } });
  const { sorla: rows } = await client.getSorlaDashboard2({});
  // The quota starts with 120 of 20,000 messages sent, which leaves 19,880.
  expect(rows[0]).toMatchObject({
    district: 'Cedar Unified',
    state: 'WI',
    smsRemaining: { value: 19_880 },
  });
  expect(rows.at(-1)).toMatchObject({ totalCount: 0 });
  await expect(client.deleteSorlaDistrict({ id: 1 })).rejects.toThrow('still has Sorlas');
});

it('runs no more jobs of a deleted Sorla', async () => {
  const { school, client } = signIn('robin-vale');
  // Taken before the deletion, because the school can't be found in the region's list afterwards.
  // The object itself stays readable, so its reports can still be counted.
  const other = school.region.schools.find(({ hash }) => hash === OTHER)!;
  const countRuns = () => pastReports(other).all.length;
  keepRunning(other);
  const before = countRuns();
  clock.advance(7 * DAY);
  const after = countRuns();
  // Proves that jobs do run within a week. Without this, the equal counts at the end would also
  // hold if nothing had ever run.
  expect(after).toBeGreaterThan(before);

  // The caller must have a different Sorla open, since deleting the current one is refused.
  await client.deleteSorlas({ hash: [OTHER] });
  clock.advance(7 * DAY);
  expect(countRuns()).toBe(after);
});

it('takes only profile fields and web addresses from a manager', async () => {
  const { school, client } = signIn('ravi-menon');
  await client.updateSorlaProfile({
    sorla: {
      name: { newString: 'Maple' },
      sorlaStatus: { newString: 'TRIAL' },
      sorlaDistrictId: {},
    },
  });
  // Only the name has changed. The status and the district keep their values although the request
  // names both, and the call doesn't throw because of them.
  expect(sorlaRecord(school)).toMatchObject({
    name: 'Maple',
    sorlaStatus: 'ACTIVE',
    district: { id: 1 },
  });
  // The text contains something like a host name, but its scheme isn't one of the web. The refusal
  // comes as a status in the answer, not as a thrown error, so the test reads `status`.
  const link = { title: 'Prize', url: 'javascript:alert(1)//a.example' };
  expect((await client.addSorlaLink({ link })).status).toBe(StatusCode.ERROR);
});

it('shows an uploaded logo and profile picture wherever they appear', async () => {
  const { school, client, transport } = signIn('ravi-menon');
  await client.updateSorlaImage({ asset: 'assets/new.svg' });
  await createClient(Profile, transport).updateProfileImage({ asset: 'assets/new.svg' });
  // Both images are checked through the functions that build the views, where the name of the
  // asset has gained a leading slash.
  expect(sorlaInfo(school).sorlaLogo).toBe('/assets/new.svg');
  expect(personFields(school.people.get('ravi-menon')!).profileImageUrl).toBe('/assets/new.svg');
});
