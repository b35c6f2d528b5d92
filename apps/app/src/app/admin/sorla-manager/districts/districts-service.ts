/*
 * Gives the pages one place to read, save, delete and export districts through the gRPC client.
 * The whole list is cached, while a single district is requested from the server each time. A
 * successful save or deletion clears the cache and raises a counter, which tells readers that
 * their list is out of date.
 */
import { Service, inject, signal } from '@angular/core';
import { SorlaManager } from '#generated/services/sorla_manager';
import type { SorlaDistrict } from '#generated/sorla';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { saveExport } from '#wire/export/save-export.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { SorlaService } from '#app/shared/sorla/sorla-service.ts';

export type District = Pick<SorlaDistrict, 'id' | 'name' | 'hubspotId'>;

/** Reads and changes districts. Every failure rejects. */
@Service()
export class DistrictsService {
  private readonly client = grpcClient(SorlaManager);
  private readonly sorlaService = inject(SorlaService);
  private readonly cache = inject(CacheService).create<readonly District[]>(
    CacheKey.DISTRICT_LIST,
    () => this.sorlaService.fetchSorlaDistricts(),
    { ttl: 60 },
  );
  private readonly changes = signal(0);

  /** Changes whenever the list has changed. */
  readonly revision = this.changes.asReadonly();

  fetchAll(): Promise<readonly District[]> {
    return this.cache.get();
  }

  async get(id: number): Promise<District> {
    // The response can come without a district. That case becomes an error, so callers never
    // receive undefined.
    const { district } = await this.client.getSorlaDistrict({ id });
    if (district) return district;
    throw new Error(`No district ${id}`);
  }

  /** Updates the district, or creates it if it has no ID. */
  async upsert(district: Partial<District>): Promise<void> {
    await this.client.upsertSorlaDistrict({ district });
    // Reached only if the request succeeded. After a failure the cached list and the revision stay
    // as they were.
    this.invalidate();
  }

  async delete(id: number): Promise<void> {
    await this.client.deleteSorlaDistrict({ id });
    this.invalidate();
  }

  export(): Promise<void> {
    return saveExport(this.client.exportDistricts({}), 'districts.xlsx');
  }

  private invalidate(): void {
    // The cache is cleared before the counter changes, so a reader that reacts to the new revision
    // does not get the old list.
    this.cache.clear();
    this.changes.update(count => count + 1);
  }
}
