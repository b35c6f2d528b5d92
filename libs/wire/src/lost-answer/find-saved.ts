import { type MessageInitShape, create } from '@bufbuild/protobuf';
import type { Transport, UnaryResponse } from '@connectrpc/connect';
import { correctedTime } from '#domain/date/corrected-time.ts';
import { grpcClient } from '../client/grpc-client.ts';
import type { Attempt } from './confirm-writes.ts';
import { SAVED_RECORDS } from './saved-records.ts';
import type { Search } from './search.ts';

/** How much the time of a new record may differ from the device's clock, in milliseconds. */
const CLOCK_TOLERANCE = 60_000;

interface Options {
  /** How long to wait before each look, in milliseconds. */
  readonly pauses: readonly number[];
  /** The different requests that the page has just sent with the same call. */
  readonly others: readonly object[];
}

/** Looks for what a call has saved, and resolves to the answer that was lost. */
export async function findSaved(
  { method, input, start, before, caller, pageStart }: Attempt,
  transport: Transport,
  { pauses, others }: Options,
): Promise<UnaryResponse | undefined> {
  const service = method.parent;
  const finder = SAVED_RECORDS[service.name]?.[method.localName];
  if (!finder) return undefined;
  const toRequest = (value: object) =>
    create(method.input, value as MessageInitShape<typeof method.input>);
  const search: Search = {
    method,
    client: grpcClient(service, transport),
    caller,
    use: other => grpcClient(other, transport),
    // The page doesn't know what the user did before it was loaded.
    isNew: time =>
      time >= correctedTime(pageStart) &&
      Math.abs(Number(time) - Number(correctedTime(start))) < CLOCK_TOLERANCE,
    lastRead: call => before.get(service.method[call]!.output.typeName),
  };
  for (const pause of pauses) {
    await new Promise(resolve => setTimeout(resolve, pause));
    const saved = await finder(toRequest(input), search, others.map(toRequest)).catch(
      () => undefined,
    );
    if (!saved) continue;
    const message = create(method.output, saved as MessageInitShape<typeof method.output>);
    const headers = { header: new Headers(), trailer: new Headers() };
    return { ...headers, stream: false, service, method, message };
  }
  return undefined;
}
