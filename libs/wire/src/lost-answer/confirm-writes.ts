import { type DescMethodUnary, type Message, isMessage } from '@bufbuild/protobuf';
import { Code, ConnectError, type Transport, type UnaryResponse } from '@connectrpc/connect';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { isLost } from '../client/grpc-error.ts';
import { isHarmless, isReading } from './is-harmless.ts';
import type { Reading } from './search.ts';

/** How long an equal request counts as another attempt at the one whose answer was lost, in milliseconds. */
const ATTEMPT_LIMIT = 5 * 60_000;
/**
 * The connection often returns after a moment, in which the backend may also finish its work. In
 * milliseconds.
 */
const SECOND_LOOK = 2000;

interface Request {
  readonly method: DescMethodUnary;
  readonly input: object;
  readonly start: number;
}

/** One call that writes. */
export interface Attempt extends Request {
  /**
   * The latest readings before the call, by the type of the answer. Later ones may contain the new
   * record.
   */
  readonly before: ReadonlyMap<string, Reading>;
  /** The hash of the person who makes the call. Empty while nobody is signed in. */
  readonly caller: string;
  readonly pageStart: number;
}

/**
 * When an answer is lost, a browser doesn't know whether the call has arrived. So after a writing
 * call without an answer, this looks for what the call should have saved. If that exists, the call
 * succeeds. Otherwise it fails with `DeadlineExceeded`, which means that it may have been carried
 * out, and the next attempt looks again before it writes.
 *
 * `reload` shows the user what is stored now. It is called only while there is a connection,
 * because otherwise lists would be replaced by failures.
 */
export function confirmWrites(
  transport: Transport,
  { caller, reload }: { caller: () => Promise<string>; reload: () => unknown },
): Transport {
  const readings = new Map<string, Reading>();
  let readAgain: () => Promise<unknown> = () => Promise.reject(new Error('Nothing was read'));
  let answered: readonly Request[] = [];
  let unsure: readonly Attempt[] = [];
  let isOutdated = false;
  const pageStart = Date.now();

  async function find(attempt: Attempt, ...pauses: number[]) {
    const { findSaved } = await import('./find-saved.ts');
    const others = [...answered, ...unsure].filter(
      ({ method, input }) => method === attempt.method && !isDeepEqual(input, attempt.input),
    );
    return findSaved(attempt, transport, { pauses, others: others.map(({ input }) => input) });
  }

  /** An answer can contain that of another call. The start-up data contains the list of groups. */
  function remember(request: object, answer: Message) {
    readings.set(answer.$typeName, { request, answer });
    for (const part of Object.values(answer)) {
      if (isMessage(part)) readings.set(part.$typeName, { request: {}, answer: part });
    }
  }

  async function write(attempt: Attempt, send: () => Promise<UnaryResponse>) {
    const { method, input, start } = attempt;
    const isEqual = (other: Request) => other.method === method && isDeepEqual(other.input, input);
    const isRecent = (other: Request) => start - other.start < ATTEMPT_LIMIT;
    answered = answered.filter(isRecent);
    unsure = unsure.filter(isRecent);

    const earlier = unsure.find(isEqual);
    const saved = earlier && (await find(earlier, 0).catch(() => undefined));
    const wasOnline = navigator.onLine;
    const succeed = (response: UnaryResponse) => {
      unsure = unsure.filter(one => one !== earlier);
      answered = [...answered, { method, input, start }];
      return response;
    };
    try {
      return succeed(saved ?? (await send()));
    } catch (error) {
      if (!wasOnline || !isLost(error)) throw error;
    }
    // If an equal call has succeeded just before, the results of the two can't be distinguished.
    if (!answered.some(isEqual)) {
      const found = await find(attempt, 0, SECOND_LOOK).catch(() => undefined);
      if (found) return succeed(found);
      unsure = [...unsure, attempt];
    }
    // After an interruption that the browser notices, the page loads everything again by itself.
    isOutdated = navigator.onLine;
    readAgain().then(reloadOnce, () => undefined);
    throw lostAnswer();
  }

  /** The first answer after a loss shows that there is a connection. */
  function reloadOnce() {
    if (!isOutdated) return;
    isOutdated = false;
    reload();
  }

  return {
    async stream(method, ...call) {
      if (isHarmless(method)) return transport.stream(method, ...call);
      const wasOnline = navigator.onLine;
      try {
        const response = await transport.stream(method, ...call);
        return { ...response, message: markLoss(response.message) };
      } catch (error) {
        throw wasOnline && isLost(error) ? lostAnswer() : error;
      }
    },
    async unary(method, signal, timeoutMs, header, input, contextValues) {
      const send = () => transport.unary(method, signal, timeoutMs, header, input, contextValues);
      if (isHarmless(method)) {
        const response = await send();
        remember(input, response.message);
        if (isReading(method)) {
          readAgain = () => transport.unary(method, undefined, timeoutMs, header, input);
          reloadOnce();
        }
        return response;
      }
      const before = new Map(readings);
      const start = Date.now();
      const attempt = { method, input, start, before, caller: await caller(), pageStart };
      // Loads the code now, while there is a connection.
      if (attempt.caller) import('./find-saved.ts').catch(() => undefined);
      return (await write(attempt, send)) as never;
    },
  };
}

const lostAnswer = () => new ConnectError('The answer was lost', Code.DeadlineExceeded);

/**
 * Marks a lost connection in a stream, such as that of an import, which may have been carried out
 * in part.
 */
async function* markLoss<T>(messages: AsyncIterable<T>): AsyncGenerator<T> {
  try {
    yield* messages;
  } catch (error) {
    throw isLost(error) ? lostAnswer() : error;
  }
}
