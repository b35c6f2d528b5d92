import { Service, inject } from '@angular/core';
import { TermManager } from '#generated/services/term_manager';
import type { Term, TermCreateAndUpdateOptions } from '#generated/term';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { ONE_HOUR, injectScheduleCalls } from './inject-schedule-calls.ts';
import { ScheduleCallMessages as failed } from './schedule-call-messages.ts';

type TermEdit = Omit<TermCreateAndUpdateOptions, '$typeName' | '$unknown'>;

/** The terms of the Sorla. */
@Service()
export class TermsService {
  private readonly client = grpcClient(TermManager);
  private readonly calls = injectScheduleCalls();
  private readonly terms = inject(CacheService).create(
    CacheKey.BELL_SCHEDULE_TERMS_LIST,
    async () =>
      (await this.calls.read(failed.FETCH_TERMS, this.client.getTerms({ limit: 1000 }))).terms,
    ONE_HOUR,
  );

  fetchAll({ revalidate = false } = {}): Promise<Term[]> {
    return revalidate ? this.terms.revalidate() : this.terms.get();
  }

  async get(id: number): Promise<Term> {
    return (await this.calls.read(failed.FETCH_TERM, this.client.getTerm({ id }))).term!;
  }

  async create(term: TermEdit): Promise<Term> {
    return (await this.calls.write(failed.CREATE_TERM, this.client.createTerm({ term }))).term!;
  }

  async update(term: TermEdit): Promise<Term> {
    return (await this.calls.write(failed.UPDATE_TERM, this.client.updateTerm({ term }))).term!;
  }

  async delete(id: number): Promise<void> {
    await this.calls.write(failed.DELETE_TERM, this.client.deleteTerm({ id }));
  }
}
