import { Service, inject } from '@angular/core';
import { TermManager } from '#generated/services/term_manager';
import { grpcClient } from '#wire/client';
import { CacheKey, CacheService } from '#app/core/cache';
import { ErrorHandlerService } from '#app/core/errors';

const FETCH_ERROR = 'Failed to fetch terms';

/** The terms of the Sorla. */
@Service()
export class TermsService {
  private readonly client = grpcClient(TermManager);
  private readonly errorHandler = inject(ErrorHandlerService);
  private readonly terms = inject(CacheService).create(
    CacheKey.BELL_SCHEDULE_TERMS_LIST,
    async () => (await this.client.getTerms({ limit: 1000 })).terms,
    { ttl: 60 },
  );

  async fetchAll() {
    try {
      return await this.terms.get();
    } catch (error) {
      throw this.errorHandler.gateWayError(FETCH_ERROR, error, true);
    }
  }
}
