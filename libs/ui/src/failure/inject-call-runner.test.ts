/*
 * Tests the call runner together with the failure service and the snackbar, replacing only
 * monitoring. A test gets its runner from `setUp`, lets a call fail with a gRPC status and reads
 * the resulting alert from the document.
 */
import {
  EnvironmentInjector,
  createEnvironmentInjector,
  runInInjectionContext,
} from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Code, ConnectError } from '@connectrpc/connect';
import { expect, it, vi } from 'vitest';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { injectCallRunner } from './inject-call-runner.ts';

/**
 * Ends with advice so that the tests can see `withReason` cut it. The advice stays for `Internal`,
 * which has no reason of its own and may be retried.
 */
const failed = 'Could not save. Please reload the page and try again.';
const failure = (code: Code) => new GrpcError(new ConnectError('internal detail', code));

function setUp() {
  const capture = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: Monitoring, useValue: { capture } }] });
  // Plays the screen that owns the runner. Destroying this child injector triggers the runner's
  // `DestroyRef`, while the parent injector lives on.
  const screen = createEnvironmentInjector([], TestBed.inject(EnvironmentInjector));
  return { capture, screen, calls: runInInjectionContext(screen, injectCallRunner) };
}

function snackbar() {
  // Runs change detection first, so that the document shows the latest alert.
  TestBed.tick();
  const alert = document.querySelector('sl-system-alert');
  const button = alert?.querySelector('button');
  return {
    button,
    texts: [alert?.querySelector('span'), button].map(at => at?.textContent.trim()),
  };
}

// A row holds the status, the message and the button's label. "Okay" appears where
// `canRetryChange` is false.
it.each([
  [Code.Internal, failed, 'Try again'],
  [
    Code.Unavailable,
    'Could not save. There is no connection. Please check your network and try again.',
    'Try again',
  ],
  [
    Code.DeadlineExceeded,
    'The connection was lost. This may have been saved, so please check before you try again.',
    'Okay',
  ],
  [Code.PermissionDenied, 'Could not save. You do not have permission to do this.', 'Okay'],
  [Code.NotFound, 'Could not save. This is no longer available.', 'Okay'],
  [Code.FailedPrecondition, 'Could not save.', 'Okay'],
])('reports and explains status %i', async (code, ...texts) => {
  const { calls, capture } = setUp();
  const error = failure(code);

  expect(await calls.run(() => Promise.reject(error), { failed, succeeded: 'Saved' })).toBe(false);
  expect(snackbar().texts).toEqual(texts);
  expect(capture).toHaveBeenCalledExactlyOnceWith(error);
  expect(calls.isRunning()).toBe(false);
});

it('repeats the call on "Try again"', async () => {
  const { calls } = setUp();
  const save = vi.fn().mockRejectedValueOnce(failure(Code.Unavailable)).mockResolvedValue({});
  await calls.run(save, { failed, succeeded: 'Saved' });

  // The click calls `run` again synchronously, so `isRunning` is true at once, while "Saved"
  // appears only after the promise has resolved.
  snackbar().button!.click();
  expect(calls.isRunning()).toBe(true);
  await vi.waitFor(() => expect(snackbar().texts[0]).toBe('Saved'));
});

it('shows a failure after its page was closed, but offers no retry', async () => {
  const { calls, screen } = setUp();
  const save = () => Promise.reject(failure(Code.Internal));
  await calls.run(save, { failed });
  screen.destroy();
  expect(snackbar().button).toBeUndefined();

  // The runner still works after its screen is gone, but `destroyRef.destroyed` now keeps it from
  // passing on a retry.
  await calls.run(save, { failed });
  expect(snackbar().texts).toEqual([failed, 'Okay']);
});
