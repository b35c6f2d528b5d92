import { type Transport, createRouterTransport } from '@connectrpc/connect';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { CheckinManager } from '#generated/services/checkin_manager';
import { PbisManager } from '#generated/services/pbis_manager';
import { PointsManager } from '#generated/services/points_manager';
import { grpcClient } from '../client/grpc-client.ts';
import { confirmWrites } from './confirm-writes.ts';

beforeEach(() => void vi.useFakeTimers().setTimerTickMode('nextTimerAsync'));
afterEach(() => vi.useRealTimers());

interface Given {
  readonly personHash: string;
  readonly kind: 'behavior' | 'consequence';
  readonly time: Date;
}

/** Gives a behavior or a consequence to `recipients`, after the page has given it to `earlier`. */
async function giveTwice(
  kind: Given['kind'],
  earlier: string[],
  recipients: string[],
  arrives: boolean,
) {
  const given: Given[] = [];
  const save = (people: readonly string[]) => {
    given.push(...people.map(personHash => ({ personHash, kind, time: new Date() })));
    return {};
  };
  const by = { personHash: 'clara' };
  const backend = createRouterTransport(({ service }) =>
    service(PbisManager, {
      createBehavior: ({ recipientIds }) => save(recipientIds),
      createConsequences: ({ consequences }) => save(consequences!.issuedTo),
      getStudentToolsBehaviors: ({ personHash }) => ({
        item: given
          .filter(one => one.personHash === personHash)
          .map(({ time }) => ({
            item:
              kind === 'behavior'
                ? { case: kind, value: { pbisTypeId: 1, creator: by, createdAt: toDateTime(time) } }
                : {
                    case: kind,
                    value: { typeId: 1, issuedByPerson: by, issuedAt: toDateTime(time) },
                  },
          })),
      }),
    }),
  );
  let isBroken = false;
  const unary: Transport['unary'] = async (method, ...call) => {
    const isCut = isBroken && method.name.startsWith('Create');
    const answer = (!isCut || arrives) && (await backend.unary(method, ...call));
    if (!answer || isCut) throw new TypeError('Failed to fetch');
    return answer;
  };
  const network = { caller: () => Promise.resolve('clara'), reload: () => undefined };
  const client = grpcClient(PbisManager, confirmWrites({ ...backend, unary }, network));
  const give = async (people: string[]) =>
    kind === 'behavior'
      ? client.createBehavior({ typeId: 1, recipientIds: people })
      : client.createConsequences({ consequences: { type: 1, issuedTo: people } });
  // Records have no milliseconds.
  await vi.advanceTimersByTimeAsync(1000);
  await give(earlier);
  isBroken = true;
  return give(recipients).then(
    () => 'saved',
    () => 'may have been saved',
  );
}

type Case = [
  Given['kind'],
  earlier: string[],
  recipients: string[],
  arrives: boolean,
  outcome: string,
];

it.each<Case>([
  ['behavior', ['rania'], ['rania', 'malik'], false, 'may have been saved'],
  ['behavior', ['rania'], ['rania', 'malik'], true, 'saved'],
  ['behavior', ['rania', 'malik'], ['malik'], true, 'may have been saved'],
  ['consequence', ['rania'], ['rania', 'malik'], false, 'may have been saved'],
  ['consequence', ['rania'], ['rania', 'malik'], true, 'saved'],
])('a %s for %j and then for %j (arrives: %s) %s', async (...given) => {
  const [kind, earlier, recipients, arrives, outcome] = given;
  expect(await giveTwice(kind, earlier, recipients, arrives)).toBe(outcome);
});

it.each([
  [true, 'saved', 1],
  [false, 'may have been saved', 0],
])(
  'a self check-in that arrives (%s) %s, with its points once',
  async (arrives, outcome, count) => {
    const dates: Date[] = [];
    const backend = createRouterTransport(({ service }) => {
      service(CheckinManager, {
        getSorlaCheckinReason: () => ({ checkinReason: { name: 'Library' } }),
        selfCheckIn: () => {
          dates.push(new Date());
          return {};
        },
      });
      service(PointsManager, {
        getProfilePointsHistory: ({ personHash }) => ({
          history: dates.map(date => ({
            type: 'CHECKIN',
            reason: 'Library',
            issuedBy: { personHash },
            date: toDateTime(date),
          })),
        }),
      });
    });
    const unary: Transport['unary'] = async (method, ...call) => {
      const isCut = method.name === 'SelfCheckIn';
      if (!isCut || arrives) {
        const answer = await backend.unary(method, ...call);
        if (!isCut) return answer;
      }
      throw new TypeError('Failed to fetch');
    };
    const network = { caller: () => Promise.resolve('theo'), reload: () => undefined };
    const client = grpcClient(CheckinManager, confirmWrites({ ...backend, unary }, network));
    await vi.advanceTimersByTimeAsync(1000);
    const result = client.selfCheckIn({ checkinReasonId: 2 }).then(
      () => 'saved',
      () => 'may have been saved',
    );
    expect([await result, dates.length]).toEqual([outcome, count]);
  },
);
