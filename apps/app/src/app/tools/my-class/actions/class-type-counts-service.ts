import { Service, inject } from '@angular/core';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { BehaviorService } from '#app/school/behaviors/behavior-service.ts';
import type { TypeCounts } from '#generated/class_types';
import { ClassTypesService } from '#generated/services/class_types_service';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import type { MyClassListCounts, MyClassTypeLists } from '../state/my-class-types.ts';

const TTL = { ttl: 60 };

/**
 * Loads everything that teachers may assign, and how often each type was used. Rejects if a call
 * fails.
 */
@Service()
export class ClassTypeCountsService {
  private readonly behaviors = inject(BehaviorService);
  private readonly cache = inject(CacheService);
  private readonly client = grpcClient(ClassTypesService);
  private readonly failures = inject(FailureService);

  private readonly types = this.cache.create(
    CacheKey.MY_CLASS_ACTIONS,
    async (): Promise<MyClassTypeLists> => {
      const [response, withoutNotes] = await Promise.all([
        this.client.getClassTypes({}),
        this.findConsequencesWithoutNotes(),
      ]);
      return {
        consequence: response.consequenceTypeCounts.map(type => ({
          ...type,
          addNotes: !withoutNotes.includes(type.id),
        })),
        behavior: response.pbisTypeCounts,
        hallpass: response.hallpassTypeCounts,
        check_in: response.checkinReasonTypeCounts,
      };
    },
    TTL,
  );
  private readonly listCounts = this.cache.create(
    CacheKey.MY_CLASS_MOST_USED_BY_LIST,
    async (listId: number): Promise<MyClassListCounts> => {
      const response = await this.client.getListTypeCounts({ listId });
      return {
        consequence: toMap(response.consequenceCounts),
        behavior: toMap(response.pbisCounts),
        hallpass: toMap(response.hallpassCounts),
        check_in: toMap(response.checkinReasonCounts),
      };
    },
    TTL,
  );

  fetchAll({ revalidate = false } = {}): Promise<MyClassTypeLists> {
    return revalidate ? this.types.revalidate() : this.types.get();
  }

  fetchMostUsedByList(listId: number, { revalidate = false } = {}): Promise<MyClassListCounts> {
    return revalidate ? this.listCounts.revalidate(listId) : this.listCounts.get(listId);
  }

  /** If this call fails, people may add notes to all types. */
  private async findConsequencesWithoutNotes(): Promise<readonly number[]> {
    try {
      const types = await this.behaviors.getConsTypes(true, true);
      return types.filter(({ addNotes }) => !addNotes).map(({ id }) => id);
    } catch (error) {
      this.failures.report(error);
      return [];
    }
  }
}

const toMap = (counts: readonly TypeCounts[]) =>
  new Map(counts.map(({ id, count }) => [id, count]));
