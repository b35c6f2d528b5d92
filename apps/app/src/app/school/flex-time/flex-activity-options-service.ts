import { Service, inject } from '@angular/core';
import { startOfDay } from 'date-fns';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import type { GroupedSelectOption } from '#ui/grouped-select/grouped-select-option.ts';
import { FormatTimeRangePipe } from '#ui/time/format-time-pipe.ts';
import { flexActivityToOption } from '#ui/user-list/flex-activity-to-option.ts';
import { FlexTimeActivityInstanceService } from './flex-time-activity-instance-service.ts';

interface Days {
  readonly startDate: Date;
  readonly endDate: Date;
}

/**
 * Offers the activities of some days beside the user lists. Each represents the students who are
 * registered for it.
 */
@Service()
export class FlexActivityOptionsService {
  private readonly cache = inject(CacheService);
  private readonly instances = inject(FlexTimeActivityInstanceService);
  private readonly timeRange = new FormatTimeRangePipe();

  private readonly all = this.cache.create(
    CacheKey.USER_LIST_TODAYS_FLEX_ACTIVITIES,
    (start: number, end: number) => this.fetch(start, end),
  );
  private readonly mine = this.cache.create(
    CacheKey.USER_LIST_TODAYS_FLEX_ACTIVITIES_MINE,
    (start: number, end: number, userHash: string) => this.fetch(start, end, userHash),
  );

  getFlexActivitesList({ startDate, endDate }: Days): Promise<GroupedSelectOption<number>[]> {
    return this.all.get(+startOfDay(startDate), +startOfDay(endDate));
  }

  getFlexActivitesListByUser({
    startDate,
    endDate,
    userHash,
  }: Days & { readonly userHash: string }): Promise<GroupedSelectOption<number>[]> {
    return this.mine.get(+startOfDay(startDate), +startOfDay(endDate), userHash);
  }

  private async fetch(start: number, end: number, ...personHashes: string[]) {
    const days = { startDate: new Date(start), endDate: new Date(end) };
    const instances = await this.instances.fetchAll({ ...days, personHashes });
    return instances.map(instance =>
      flexActivityToOption(instance, period => this.timeRange.transform(period)),
    );
  }
}
