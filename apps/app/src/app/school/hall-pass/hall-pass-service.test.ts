/*
 * Tests `HallPassService`, and approval through `HallPassActionsService`, without a real backend.
 * Some tests run on the local platform with its prepared passes, while others define a single
 * backend method to force a certain answer. `serviceOn` provides the transport and injects the
 * service, so further providers must be configured before it is called. Failure messages are read
 * from the page itself, often by polling, because they are rendered some time after the call has
 * settled.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError, type Transport, createRouterTransport } from '@connectrpc/connect';
import { provideStore } from '@ngrx/store';
import { expect, onTestFinished, test, vi } from 'vitest';
import { HallPassErrorType } from '#domain/hall-pass/hall-pass-error-type.ts';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { confirmWrites } from '#wire/lost-answer/confirm-writes.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { SCHOOL_MORNING } from '#local-platform/clock.ts';
import { hallPassManager } from '#local-platform/hall-pass/hall-pass-manager.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { FailedPassChange, settleEndedPasses } from './failed-pass-change.ts';
import { HallPassActionsService } from './hall-pass-actions-service.ts';
import { HallPassService } from './hall-pass-service.ts';

/**
 * The first is an active pass of the local platform, the second an ID for which ending a pass
 * fails there.
 */
const [JONAS_PASS, UNKNOWN_PASS] = [2, 999];

function serviceOn(transport: ReturnType<typeof createRouterTransport>): HallPassService {
  TestBed.configureTestingModule({ providers: [{ provide: GRPC_TRANSPORT, useValue: transport }] });
  return TestBed.inject(HallPassService);
}

test('an ended pass is announced once, and counts and refusals follow it', async () => {
  const options = { caller: 'clara-whitlock', now: SCHOOL_MORNING };
  const service = serviceOn(testPlatform([hallPassManager], options).transport);
  const ended: number[] = [];
  service.hallPassDidEnd$.subscribe(id => ended.push(id));
  // Reads both things that ending a pass should change: the refusal codes for the pass holder, and
  // the number of active passes of the first type.
  const look = async () => {
    const refusals = await service.checkHallPassValidity(['jonas-kowalczyk'], 1);
    const counts = await service.getHallPassTypesCounts('active');
    return [refusals.map(({ error }) => error), counts[0]!.count];
  };

  expect(await look()).toEqual([[HallPassErrorType.HALL_PASS_ACTIVE], 2]);
  expect(await service.expireHallPass(JONAS_PASS)).toBe(true);
  expect(await look()).toEqual([[], 1]);
  // The second attempt fails in the backend but still resolves to true, because the pass is over.
  // It takes the failure path, so `hallPassDidEnd$` doesn't emit again.
  expect(await service.expireHallPass(JONAS_PASS)).toBe(true);
  await expect.poll(() => document.body.textContent).toContain('hall pass has already ended');
  expect(await service.expireHallPass(UNKNOWN_PASS)).toBe(false);
  expect(ended).toEqual([JONAS_PASS]);
});

test('a refusal that the backend repeats counts once', async () => {
  const refusal = (personHash: string, errorCode: number) => ({ personHash, errorCode });
  // Person and code together make a refusal unique: mei keeps 3 and 1 but loses the repeated 3,
  // and theo's 3 is separate from hers.
  const errors = [refusal('mei', 3), refusal('mei', 3), refusal('mei', 1), refusal('theo', 3)];
  const createHallPass = () => ({ errors });
  const service = serviceOn(
    createRouterTransport(({ service }) => service(HallPassManager, { createHallPass })),
  );
  const result = await service.createHallPass(1, ['mei', 'theo'], 5);
  expect(result!.errors.map(({ personHash, error }) => `${personHash} ${error}`)).toEqual([
    'mei 3',
    'mei 1',
    'theo 3',
  ]);
});

test('all passes are listed, however many pages they fill and whatever one repeats', async () => {
  const ids = Array.from({ length: 2300 }, (_, index) => index + 1);
  const getHallPasses = ({ offset, limit }: { offset: number; limit: number }) => {
    // Shifts later pages back by one, as if a pass had been added between two requests. Offset 0
    // gives IDs 1 to 1000, offset 1000 gives 1000 to 1999, and offset 2000 gives 2000 to 2300. ID
    // 1000 therefore comes twice, and the short third page ends the reading.
    const start = Math.max(0, offset - 1);
    return {
      items: ids.slice(start, start + limit).map(id => ({ item: { hallPass: { id } } })),
    };
  };
  const service = serviceOn(
    createRouterTransport(({ service }) => service(HallPassManager, { getHallPasses })),
  );
  const passes = await service.listPasses();
  expect(passes.map(({ hallPass }) => hallPass!.id)).toEqual(ids);
});

test('"could not end hall pass" stays only while the pass can still be ended', async () => {
  // An ordinary error doesn't say that the pass is over, so the service remembers it as a failed
  // change.
  const expireHallPass = () => Promise.reject(new Error('Out of order'));
  const service = serviceOn(
    createRouterTransport(({ service }) => service(HallPassManager, { expireHallPass })),
  );
  const failedChange = TestBed.inject(FailedPassChange);
  const message = () => document.querySelector('sl-system-alert')?.textContent;

  await service.expireHallPass(JONAS_PASS);
  // The pass is still among those that can be ended, so the message has to stay.
  failedChange.settleUnless([JONAS_PASS]);
  await expect.poll(message).toContain('could not end hall pass');
  // As when the user opens another page, whose passes haven't loaded yet.
  TestBed.runInInjectionContext(() => settleEndedPasses(signal([])));
  // Runs pending effects, so that the empty list has had its chance to remove the message before
  // the next check.
  TestBed.tick();
  expect(message()).toContain('could not end hall pass');
  // Now there is a list without the pass, so the message no longer applies and goes away.
  failedChange.settleUnless([UNKNOWN_PASS]);
  expect(message()).toBeUndefined();
});

// The last two rows share a status code but expect different messages, so the code alone can't
// decide whether a request was already answered.
test.each([
  ['No pass group', Code.Aborted, 'Failed to approve hall pass. No pass group'],
  ['No pass group', Code.FailedPrecondition, 'Failed to approve hall pass. No pass group'],
  ['The pass is denied', Code.FailedPrecondition, 'already been answered or withdrawn'],
])('a request that is refused with "%s" (%i) is not approved', async (reason, code, shown) => {
  const approveHallPass = () => Promise.reject(new ConnectError(reason, code));
  // `serviceOn` configures the module once more, which adds to these providers instead of
  // replacing them.
  TestBed.configureTestingModule({ providers: [provideStore()] });
  serviceOn(createRouterTransport(({ service }) => service(HallPassManager, { approveHallPass })));
  expect(await TestBed.inject(HallPassActionsService).approve(JONAS_PASS)).toBe(false);
  await expect.poll(() => document.body.textContent).toContain(shown);
});

test('a pass that could not be ended is not reported as ended when the connection fails', async () => {
  // The fake clock jumps to the next timer by itself, so waiting between attempts takes no real
  // time.
  vi.useFakeTimers({ now: SCHOOL_MORNING }).setTimerTickMode('nextTimerAsync');
  onTestFinished(() => void vi.useRealTimers());
  const { transport } = testPlatform([hallPassManager], { now: SCHOOL_MORNING });
  // Breaks just the call that ends a pass. Other calls still reach the platform, where the pass
  // goes on unended, so success can't be concluded from the lost answer.
  const unary: Transport['unary'] = (method, ...call) =>
    method.name === 'ExpireHallPass'
      ? Promise.reject(new TypeError('Failed to fetch'))
      : transport.unary(method, ...call);
  const session = { caller: () => Promise.resolve('clara-whitlock'), reload: () => undefined };
  const service = serviceOn(confirmWrites({ ...transport, unary }, session));
  expect(await service.expireHallPass(JONAS_PASS)).toBe(false);
});
