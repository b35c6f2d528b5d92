import { Service, inject } from '@angular/core';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import type { TypeCounts } from '#generated/class_types';
import { ClassTypesService } from '#generated/services/class_types_service';
import { grpcClient } from '#wire/client/grpc-client.ts';
import type { MyClassListCounts, MyClassTypeLists } from '../state/my-class-types.ts';

const TTL = { ttl: 60 };

/**
 * Loads everything that teachers may assign, and how often each type was used. Rejects if a call
 * fails.
 */
@Service()
export class ClassTypeCountsService {
  private readonly cache = inject(CacheService);
  private readonly client = grpcClient(ClassTypesService);

  private readonly types = this.cache.create(
    CacheKey.MY_CLASS_ACTIONS,
    async (): Promise<MyClassTypeLists> => {
      const response = await this.client.getClassTypes({});
      return {
        consequence: response.consequenceTypeCounts,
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
}

const toMap = (counts: readonly TypeCounts[]) =>
  new Map(counts.map(({ id, count }) => [id, count]));
