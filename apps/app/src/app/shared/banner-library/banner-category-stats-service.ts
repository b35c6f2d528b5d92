import { Service, signal } from '@angular/core';
import { Banner_Category } from '#generated/banner';
import { BannerLibrary } from '#generated/services/banner_library';
import { grpcClient } from '#wire/client/grpc-client.ts';

/** The categories that the banner search offers. Those of groups are left out. */
export const BANNER_CATEGORIES = [
  { label: 'Art', value: Banner_Category.ART },
  { label: 'Causes', value: Banner_Category.CAUSES },
  { label: 'Food', value: Banner_Category.FOOD },
  { label: 'General', value: Banner_Category.GENERAL },
  { label: 'School Events', value: Banner_Category.SCHOOL_EVENTS },
  { label: 'Seasonal', value: Banner_Category.SEASONAL },
  { label: 'Sports', value: Banner_Category.SPORTS },
] as const;

/** The category that the form of a group offers. */
export const GROUP_BANNERS: readonly Banner_Category[] = [Banner_Category.GROUP];

type CategoryCounts = Readonly<Partial<Record<Banner_Category, number>>>;

/**
 * The number of banners in each category. The counts load once, and again after they are marked as
 * old.
 */
@Service()
export class BannerCategoryStatsService {
  private readonly client = grpcClient(BannerLibrary);
  private readonly counts = signal<CategoryCounts>({});
  private isOld = true;

  readonly categoryCounts = this.counts.asReadonly();

  markOld(): void {
    this.isOld = true;
  }

  /** After a failure the counts stay marked as old, so the next call tries again. */
  async refreshIfOld(): Promise<void> {
    if (!this.isOld) return;
    this.isOld = false;
    try {
      const { stats } = await this.client.getStats({});
      const counts = stats?.categoryCount ?? [];
      this.counts.set(
        Object.fromEntries(counts.map(({ category, categoryCount }) => [category, categoryCount])),
      );
    } catch (error) {
      this.isOld = true;
      throw error;
    }
  }
}
