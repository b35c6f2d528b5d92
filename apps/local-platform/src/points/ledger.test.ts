/*
 * Checks the ledger through its own functions: which awards create entries and notifications, what
 * revoking a source removes, and how fast it does so. Each test starts its own platform, whose
 * ledger may already hold seeded entries.
 */
import { expect, it } from 'vitest';
import { notificationsOf } from '../notifications/notify.ts';
import { testPlatform } from '../test-platform.ts';
import { award, ledger, recordPoints, revoke } from './ledger.ts';

const personHash = 'theo-lindqvist';

it.each([
  ['CUSTOM', 25, 1, ['POINTS_CUSTOM']],
  ['POLL_RESPONSE', 1, 1, ['POINTS_POLL']],
  ['CUSTOM', -5, 1, []],
  ['PRAISE', 5, 1, []],
  ['EVENT_CHECKIN', 0, 0, []],
] as const)(
  '%s with %i points makes %i entries and notifies %j',
  (type, points, entries, notified) => {
    // Seeded entries and earlier notifications may exist, so the test compares the state before
    // and after the award.
    const { school } = testPlatform([]);
    const [entriesBefore, notificationsBefore] = [
      ledger(school).entries.size,
      notificationsOf(school, personHash),
    ];
    // The reason contains tags, so the last check fails if a notification body isn't escaped.
    award(school, { personHash, type, points, reason: '<b>Tidy</b> desk' });

    // A negative award and a type without a notification still make an entry, while zero points
    // make none.
    const added = notificationsOf(school, personHash).filter(
      one => !notificationsBefore.includes(one),
    );
    expect(ledger(school).entries.size - entriesBefore).toBe(entries);
    expect(added.map(({ notificationType }) => notificationType)).toEqual(notified);
    expect(added.filter(({ body }) => body.includes('<'))).toEqual([]);
  },
);

it('takes back only the points of the archived record, with their notification', () => {
  const { school } = testPlatform([]);
  // The first source is a prefix of the second, which shows that sources are matched as a whole.
  // The awards are worth 5 and 6 points, so only the title with 6 may remain.
  const given = ['test:1', 'test:12'].map((source, index) =>
    award(school, { personHash, type: 'CUSTOM', points: 5 + index, reason: 'Kindness', source }),
  );
  revoke(school, 'test:1');
  const titles = notificationsOf(school, personHash).map(({ title }) => title);
  expect(titles).toEqual(['You earned 6 points']);
  expect(given.map(entry => ledger(school).entries.has(entry!.id))).toEqual([false, true]);
});

it('takes back the points of 1,000 people out of 50,000 entries within 200 ms', () => {
  const { school } = testPlatform([]);
  for (let id = 0; id < 50_000; id++) {
    // Uses recordPoints and not award, so that no 50,000 notifications are created.
    recordPoints(school, { personHash, type: 'CHECKIN', points: 1, reason: '', source: `${id}` });
  }
  // Measures processor time, so that a busy machine doesn't make the test fail.
  const start = process.threadCpuUsage();
  for (let id = 0; id < 1000; id++) revoke(school, `${id}`);
  // The usage is in microseconds, so dividing by 1000 gives milliseconds.
  expect(process.threadCpuUsage(start).user / 1000).toBeLessThan(200);
});
