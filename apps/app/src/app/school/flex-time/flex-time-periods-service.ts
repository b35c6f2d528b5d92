import { Service, inject } from '@angular/core';
import type { MessageInitShape } from '@bufbuild/protobuf';
import { format } from 'date-fns';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { isPeriodInProgress, periodStart } from '#domain/flex-time/flex-period.ts';
import type {
  FlexTimePeriod,
  FlexTimePeriodSchema,
  MinimalFlexTimePeriod,
} from '#generated/flex_time';
import { FlexTimeManager } from '#generated/services/flex_time_manager';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { forgetRegistrations } from './shared/forget-registrations.ts';

type Period = FlexTimePeriod | MinimalFlexTimePeriod;
type PeriodInit = MessageInitShape<typeof FlexTimePeriodSchema>;

interface CloneOptions {
  readonly cloneRegistered: boolean;
  readonly cloneAssigned: boolean;
}

/** The calls for flex periods. They reject on failure. */
@Service()
export class FlexTimePeriodsService {
  private readonly cache = inject(CacheService);
  private readonly client = grpcClient(FlexTimeManager);

  /**
   * Returns the periods of these days with their activities. Each activity has a reference to its
   * period.
   */
  async fetchAll(
    start: Date,
    end: Date,
    fetchOnlyMyActivities = false,
    includeAbsentees = false,
  ): Promise<FlexTimePeriod[]> {
    const days = { startDate: toDate(start), endDate: toDate(end) };
    const request = { ...days, fetchOnlyMyActivities, includeAbsentees };
    const { flexTimePeriods } = await this.client.listFlexTimePeriods(request);
    return flexTimePeriods.map(linkActivities);
  }

  async fetchAllMinimal(start: Date, end: Date): Promise<MinimalFlexTimePeriod[]> {
    const days = { startDate: toDate(start), endDate: toDate(end) };
    return (await this.client.listMinimalFlexTimePeriods(days)).flexTimePeriods;
  }

  /** Returns the period as it can be saved again. Its activities have no reference to it. */
  fetch(id: number): Promise<FlexTimePeriod> {
    return this.client.getFlexTimePeriod({ id });
  }

  getCurrentlyInProgressPeriod<P extends Period>(periods: readonly P[]): P | undefined {
    return periods.find(period => isPeriodInProgress(period));
  }

  /** The labels contain the start time, because periods often have the same title. */
  formatPeriodsOptions(periods: readonly Period[]): FormSelectOption<number>[] {
    return periods.map(period => ({
      value: period.id,
      label: period.title,
      contextLabel: format(periodStart(period), 'MMM d, h:mm aaa'),
    }));
  }

  /** With `cloneOptions`, creates a copy of the period whose ID is given. */
  async create(period: PeriodInit, cloneOptions?: CloneOptions): Promise<FlexTimePeriod> {
    return this.change(
      cloneOptions
        ? this.client.cloneFlexTimePeriod({ flexTimePeriod: period, ...cloneOptions })
        : this.client.upsertFlexTimePeriod({ flexTimePeriod: { ...period, id: 0 } }),
    );
  }

  async update(flexTimePeriod: PeriodInit): Promise<FlexTimePeriod> {
    return this.change(this.client.upsertFlexTimePeriod({ flexTimePeriod }));
  }

  async delete(id: number): Promise<void> {
    await this.change(this.client.deleteFlexTimePeriod({ id }));
  }

  /**
   * Clears the cached registrations, because a clone can contain registrations, and deleting a
   * period deletes its own.
   */
  private change<T>(call: Promise<T>): Promise<T> {
    return call.finally(() => {
      forgetRegistrations(this.cache);
    });
  }
}

/** The activities in a message lack the fields that they share with their period, so add them. */
function linkActivities(period: FlexTimePeriod): FlexTimePeriod {
  const shared = { ...period, activityInstances: [] };
  for (const instance of period.activityInstances) instance.period = shared;
  return period;
}
