/*
 * Tests the transport through typed clients, with fetch() stubbed so that each test decides how
 * the network behaves. Covered are the URL and cookies of a call, which answers count as a lost
 * connection, the time limit and cancelling. Failures are observed as the GrpcError that callers
 * get, so the tests also cover how the client translates the transport's errors.
 */
import { encodeEnvelope } from '@connectrpc/connect/protocol';
import { trailerFlag } from '@connectrpc/connect/protocol-grpc-web';
import { firstValueFrom } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { AssetCrud } from '#generated/services/asset_crud';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { LoginManager } from '#generated/services/login_manager';
import { grpcClient } from './grpc-client.ts';
import { grpcWebTransport } from './grpc-web-transport.ts';

// The same host appears with both cookie modes, since the method in the URL decides: Login
// includes cookies, Pin doesn't.
it.each([
  ['https://usa.example', 'login', 'https://usa.example/LoginManager/Login', 'include'],
  ['https://usa.example', 'pin', 'https://usa.example/LoginManager/Pin', 'same-origin'],
  ['', 'pin', 'https://localhost/LoginManager/Pin', 'same-origin'],
] as const)(
  'with the host "%s" calls %s at %s with cookies: %s',
  async (host, call, url, cookies) => {
    const fetch = vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'));
    const transport = grpcWebTransport(
      () => host,
      next => next,
    );

    const answer = grpcClient(LoginManager, transport)[call]({});

    await expect(answer).rejects.toMatchObject({ name: 'NetworkError' });
    expect(fetch).toHaveBeenCalledWith(url, expect.objectContaining({ credentials: cookies }));
  },
);

// The content type matters as much as the status. A 503 as plain text counts as lost, but a 503 as
// an HTML page is a refusal.
it.each([
  // Who answers                 status  type                   is the connection lost?
  ['the block page of a filter', 200, 'text/html; charset=utf-8', true],
  ['a block page with a refusal', 403, 'text/html', true],
  ['a gateway without an answer', 502, 'text/plain', true],
  ['a gateway that waited too long', 504, 'text/html', true],
  ['a gateway whose backend broke off', 503, 'text/plain', true],
  ['a refusal without a page', 403, 'application/grpc-web+proto', false],
  ['a backend without this call', 404, 'text/html', false],
  ['a request that is too large', 413, 'text/html', false],
  ['too many requests', 429, 'text/html', false],
  ['a backend that is down', 503, 'text/html', false],
])('understands %s', async (_, status, type, isLost) => {
  vi.spyOn(globalThis, 'fetch').mockImplementation(() =>
    Promise.resolve(new Response('<html>', { status, headers: { 'content-type': type } })),
  );
  const transport = grpcWebTransport(
    () => '',
    next => next,
  );
  const passes = grpcClient(HallPassManager, transport);
  // Turns the rejection into a value, so the unary call and the stream go through the same checks.
  const call = await passes.expireHallPass({}).catch((error: unknown) => error);
  const stream = await firstValueFrom(passes.streamSorlaHallPasses({})).catch(
    (error: unknown) => error,
  );
  for (const error of [call, stream] as Error[]) {
    // The transport throws a TypeError for a lost connection, and it survives as the cause of the
    // GrpcError.
    expect(error.cause instanceof TypeError).toBe(isLost);
    // The name isn't checked for the others, because Connect also maps a plain 429 or 503 to
    // Unavailable, which gives "NetworkError" too.
    if (isLost) expect(error.name).toBe('NetworkError');
  }
});

// A status can arrive in either place, and both end up in the metadata of the error. The trailers
// have a flag, so they are passed on to Connect untouched.
it.each([
  ['headers', { 'grpc-status': '4' }, new Uint8Array()],
  ['trailers', {}, encodeEnvelope(trailerFlag, new TextEncoder().encode('grpc-status: 4'))],
])("takes a gateway's status in the %s for a lost connection", async (_, headers, body) => {
  vi.spyOn(globalThis, 'fetch').mockImplementation(() =>
    Promise.resolve(new Response(body, { headers })),
  );
  const transport = grpcWebTransport(
    () => '',
    next => next,
  );
  const passes = grpcClient(HallPassManager, transport);
  const lost = { name: 'NetworkError' };
  await expect(passes.expireHallPass({})).rejects.toMatchObject(lost);
  await expect(firstValueFrom(passes.streamSorlaHallPasses({}))).rejects.toMatchObject(lost);
});

it('gives up a call that gets no answer, but not an upload', async () => {
  vi.useFakeTimers();
  vi.spyOn(globalThis, 'fetch').mockImplementation(
    (_, init) =>
      new Promise((_resolve, reject) => {
        // Like the real fetch(), the stub rejects with the reason of the abort. This is how the
        // TypeError of the time limit reaches the caller.
        const signal = init!.signal!;
        signal.addEventListener('abort', () => reject(signal.reason as Error));
      }),
  );
  const transport = grpcWebTransport(
    () => '',
    next => next,
    1000,
  );
  const [pin, upload] = [vi.fn(), vi.fn()];
  grpcClient(LoginManager, transport).pin({}).catch(pin);
  grpcClient(AssetCrud, transport).uploadChunk({}).catch(upload);

  // The async variant also lets promises run. The limit's timer is set only after the request has
  // been encoded, and the rejection needs further turns.
  await vi.advanceTimersByTimeAsync(1000);

  expect(pin).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ name: 'NetworkError' }));
  // uploadChunk is among the calls without a limit, so it is still pending.
  expect(upload).not.toHaveBeenCalled();
  vi.useRealTimers();
});

it.each(['before', 'after'] as const)(
  'cancels the request of a call that is canceled %s it was sent',
  async moment => {
    // Never settles, so the request is still open when the call is cancelled.
    const fetch = vi.spyOn(globalThis, 'fetch').mockReturnValue(new Promise(() => undefined));
    const transport = grpcWebTransport(
      () => '',
      next => request => {
        // The call is already assigned here, because the transport awaits the encoding before any
        // interceptor runs. The signal is then aborted before fetch() starts, when a listener for
        // the abort event alone would come too late.
        if (moment === 'before') call.cancel();
        return next(request);
      },
    );
    const call = grpcClient(LoginManager, transport).pin({});
    // Handles the rejection, which would otherwise be reported as unhandled.
    call.catch(() => undefined);
    await vi.waitFor(() => expect(fetch).toHaveBeenCalled());

    if (moment === 'after') call.cancel();

    // This is the signal of the transport's own controller, so it shows that the cancelling was
    // passed on.
    expect(fetch.mock.lastCall![1]!.signal!.aborted).toBe(true);
  },
);
