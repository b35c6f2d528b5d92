/*
 * Serves the list of periods from one cache entry, created with a lifetime argument of `ONE_HOUR`.
 * The loader unwraps the `periods` of the answer and passes the call through `calls.read`, which
 * receives the text for a failure.
 */
import { Service, inject } from '@angular/core';
import type { Period } from '#generated/period';
import { PeriodManager } from '#generated/services/period_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { ONE_HOUR, injectScheduleCalls } from './inject-schedule-calls.ts';
import { ScheduleCallMessages as failed } from './schedule-call-messages.ts';

/** The periods into which the Sorla's days are divided. */
@Service()
export class BsPeriodsService {
  private readonly client = grpcClient(PeriodManager);
  private readonly calls = injectScheduleCalls();
  private readonly periods = inject(CacheService).create(
    CacheKey.BELL_SCHEDULE_PERIODS_LIST,
    async () => (await this.calls.read(failed.FETCH_PERIODS, this.client.getPeriods({}))).periods,
    ONE_HOUR,
  );

  /**
   * The default `{}` allows a call without arguments, which takes the cached path.
   */
  fetchAll({ revalidate = false } = {}): Promise<Period[]> {
    return revalidate ? this.periods.revalidate() : this.periods.get();
  }
}
