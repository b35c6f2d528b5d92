import { Service, inject } from '@angular/core';
import { PeriodManager } from '#generated/services/period_manager';
import { grpcClient } from '#wire/client';
import { CacheKey, CacheService } from '#app/core/cache';
import { ErrorHandlerService } from '#app/core/errors';

const FETCH_ERROR = 'Failed to fetch periods';

/** The periods into which the Sorla's days are divided. */
@Service()
export class BsPeriodsService {
  private readonly client = grpcClient(PeriodManager);
  private readonly errorHandler = inject(ErrorHandlerService);
  private readonly periods = inject(CacheService).create(
    CacheKey.BELL_SCHEDULE_PERIODS_LIST,
    async () => (await this.client.getPeriods({})).periods,
    { ttl: 60 },
  );

  async fetchAll() {
    try {
      return await this.periods.get();
    } catch (error) {
      throw this.errorHandler.gateWayError(FETCH_ERROR, error, true);
    }
  }
}
