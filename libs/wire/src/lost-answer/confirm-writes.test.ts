import { Code, ConnectError, type Transport, createRouterTransport } from '@connectrpc/connect';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { TermManager } from '#generated/services/term_manager';
import { grpcClient } from '../client/grpc-client.ts';
import type { GrpcError } from '../client/grpc-error.ts';
import { confirmWrites } from './confirm-writes.ts';

type Fault =
  | 'offline'
  | 'held back'
  | 'cut before'
  | 'cut after'
  | 'cut after, by a gateway'
  | 'cut after, and for a while'
  | 'refused';

/** Without an entry, fetch() fails. */
const ERRORS: Partial<Record<Fault, ConnectError>> = {
  'held back': new ConnectError('', Code.Unavailable),
  'cut after, by a gateway': new ConnectError('', Code.Unavailable, { 'grpc-status': '14' }),
};

beforeEach(() => void vi.useFakeTimers().setTimerTickMode('nextTimerAsync'));
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** A backend with one term, behind a network that can be broken. */
function setUp(fault: Fault) {
  const titles = ['Fall'];
  const reload = vi.fn();
  const network = { isBroken: false, fault };
  const backend = createRouterTransport(({ service }) =>
    service(TermManager, {
      getTerms: () => ({ terms: titles.map((title, index) => ({ id: index + 1, title })) }),
      createTerm({ term }) {
        if (fault === 'refused') throw new ConnectError('', Code.PermissionDenied);
        return { term: { id: titles.push(term!.title), title: term!.title } };
      },
    }),
  );
  const unary: Transport['unary'] = async (method, ...call) => {
    const { fault } = network;
    const isReading = method.name === 'GetTerms';
    const isHit = isReading ? fault.endsWith('while') : fault !== 'refused';
    const arrives = !network.isBroken || !isHit || (!isReading && fault.startsWith('cut after'));
    const answer = arrives && (await backend.unary(method, ...call));
    if (!answer || (network.isBroken && isHit))
      throw ERRORS[fault] ?? new TypeError('Failed to fetch');
    return answer;
  };
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(fault !== 'offline');
  const caller = () => Promise.resolve('clara');
  const transport = confirmWrites({ ...backend, unary }, { caller, reload });
  return { client: grpcClient(TermManager, transport), titles, network, reload };
}

it.each<[Fault, Code | 'saved', number, Code | 'saved', number, reloads: number]>([
  ['offline', Code.Unavailable, 1, 'saved', 2, 0],
  ['held back', Code.Unavailable, 1, 'saved', 2, 0],
  ['cut before', Code.DeadlineExceeded, 1, 'saved', 2, 1],
  ['cut after', 'saved', 2, 'saved', 3, 0],
  ['cut after, by a gateway', 'saved', 2, 'saved', 3, 0],
  ['cut after, and for a while', Code.DeadlineExceeded, 2, 'saved', 2, 1],
  ['refused', Code.PermissionDenied, 1, Code.PermissionDenied, 1, 0],
])('a call that is %s ends with %s', async (fault, ...expected) => {
  const { client, titles, network, reload } = setUp(fault);
  const create = async () => {
    const outcome = await client.createTerm({ term: { title: 'Spring' } }).then(
      ({ term }) => term?.title === 'Spring' && 'saved',
      (error: unknown) => (error as GrpcError).code,
    );
    return [outcome, titles.length];
  };
  await client.getTerms({});
  network.isBroken = true;
  const first = await create();
  network.isBroken = false;
  // The screen loads its list again when the connection returns.
  await client.getTerms({});
  const second = await create();
  expect([...first, ...second, reload.mock.calls.length]).toEqual(expected);
});

it.each<[Fault, Fault, (Code | 'saved')[]]>([
  ['cut after', 'cut before', ['saved', Code.DeadlineExceeded, 'saved']],
  ['cut before', 'cut after', [Code.DeadlineExceeded, 'saved', 'saved']],
])('takes no record for that of a later, equal call: %s, then %s', async (...given) => {
  const [first, second, expected] = given;
  const { client, titles, network } = setUp(first);
  await client.getTerms({});
  const outcomes: unknown[] = [];
  for (const fault of [first, second, undefined]) {
    Object.assign(network, { isBroken: !!fault, ...(fault && { fault }) });
    const outcome = client.createTerm({ term: { title: 'Spring' } });
    outcomes.push(
      await outcome.then(
        () => 'saved',
        (error: unknown) => (error as GrpcError).code,
      ),
    );
  }
  expect([outcomes, titles]).toEqual([expected, ['Fall', 'Spring', 'Spring']]);
});
