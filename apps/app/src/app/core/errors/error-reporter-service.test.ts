import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { ErrorPriority } from '#generated/app_config';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { telemetry } from '#local-platform/telemetry/telemetry.ts';
import { analyticsClient } from '#local-platform/telemetry/analytics-client.ts';
import { errorReporter } from '#local-platform/telemetry/error-reporter.ts';
import { testPlatform } from '#local-platform/test-platform.ts';
import { ErrorReporterService } from './error-reporter-service.ts';

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

async function report(services = [analyticsClient, errorReporter], isAnalyticsDisabled = false) {
  const { school, transport } = testPlatform(services);
  TestBed.configureTestingModule({
    providers: [
      { provide: GRPC_TRANSPORT, useValue: transport },
      { provide: KeyValueStore, useValue: { get: () => Promise.resolve(isAnalyticsDisabled) } },
    ],
  });
  const { WARN } = ErrorPriority;
  await TestBed.inject(ErrorReporterService).sendErrorReport('client Form', 'No person', WARN);
  // Analytics has no promise to wait for, so run everything that is pending.
  await vi.runAllTimersAsync();
  return telemetry(school);
}

it('reports to the backend, and to analytics unless the device has opted out', async () => {
  expect(await report()).toMatchObject({
    errorReports: [{ errorContext: 'client Form', errorMessage: 'No person', errorPriority: 1 }],
    events: [
      {
        eventCategory: 'Exception',
        eventLabel: '{"description":"[client Form]: No person","priority":1}',
      },
    ],
  });
  TestBed.resetTestingModule();
  expect((await report(undefined, true)).events).toEqual([]);
});

it('bothers nobody when no report arrives', async () => {
  const error = vi.spyOn(console, 'error').mockReturnValue();
  await report([]);
  expect(error).toHaveBeenCalledOnce();
});
