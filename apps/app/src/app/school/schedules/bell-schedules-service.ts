/*
 * Reads and writes bell schedules over gRPC. Two cached lists, one with the entry for dates
 * without a schedule and one without it, serve `fetchAll` and `fetchCalender`, while `get` asks
 * the server directly. Reads pass through `calls.read` and writes through `calls.write`, each with
 * the text for its failure.
 */
import { Service, inject } from '@angular/core';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import type { ScheduleOverride } from '#domain/schedule/schedule-of-day.ts';
import type { BellSchedule } from '#generated/bell_schedule';
import type { Period } from '#generated/period';
import { BellScheduleManager } from '#generated/services/bell_schedule_manager';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { ONE_HOUR, injectScheduleCalls } from './inject-schedule-calls.ts';
import { ScheduleCallMessages as failed } from './schedule-call-messages.ts';

/** A schedule to store. New schedules and periods have the ID 0. */
interface ScheduleEdit extends Pick<BellSchedule, 'id' | 'name' | 'days' | 'overrideDates'> {
  /**
   * Leaves out the bookkeeping properties of protobuf messages, so that plain objects built by an
   * editor fit.
   */
  readonly periods: Omit<Period, '$typeName' | '$unknown'>[];
  /**
   * `upsert` turns these into the `termIds` of the message.
   */
  readonly terms: { id: number; title: string }[];
}

/** The Sorla's bell schedules, and the dates for which another schedule was chosen. */
@Service()
export class BellSchedulesService {
  private readonly client = grpcClient(BellScheduleManager);
  private readonly calls = injectScheduleCalls();
  /**
   * `cacheList` calls `inject`, so it must run while the service is being constructed. The two
   * lists need separate keys because their contents differ.
   */
  private readonly schedules = this.cacheList(CacheKey.BELL_SCHEDULE_SCHEDULES_LIST, false);
  private readonly calendar = this.cacheList(CacheKey.BELL_SCHEDULE_CALENDAR_LIST, true);

  fetchAll({ revalidate = false } = {}): Promise<BellSchedule[]> {
    return revalidate ? this.schedules.revalidate() : this.schedules.get();
  }

  /** The result also contains the entry for dates without a schedule. */
  fetchCalender({ revalidate = false } = {}): Promise<BellSchedule[]> {
    return revalidate ? this.calendar.revalidate() : this.calendar.get();
  }

  /**
   * Message fields are optional in the generated types, so the `!` asserts that a successful
   * answer contains the schedule.
   */
  async get(id: number): Promise<BellSchedule> {
    const call = this.client.getBellSchedule({ id });
    return (await this.calls.read(failed.FETCH_SCHEDULE, call)).bellSchedule!;
  }

  async upsert(schedule: ScheduleEdit): Promise<BellSchedule> {
    const termIds = schedule.terms.map(({ id }) => id);
    const call = this.client.upsertBellSchedule({ bellSchedule: { ...schedule, termIds } });
    // The ID decides only which failure text is used: 0 is falsy and selects the text for
    // creating, while 7 selects the one for updating. The request is the same call in both cases.
    const text = schedule.id ? failed.UPDATE_SCHEDULE : failed.CREATE_SCHEDULE;
    return (await this.calls.write(text, call)).bellSchedule!;
  }

  /** The copy belongs to no terms, because its weekdays would conflict with the original's. */
  duplicate({ name, days, periods, overrideDates }: BellSchedule): Promise<BellSchedule> {
    // The IDs of the schedule and its periods become 0, which marks them as new. With the old IDs,
    // the copy would refer to the original's records.
    return this.upsert({
      id: 0,
      name: `${name} (Copy)`,
      days,
      periods: periods.map(period => ({ ...period, id: 0 })),
      terms: [],
      overrideDates,
    });
  }

  async delete(id: number): Promise<void> {
    await this.calls.write(failed.DELETE_SCHEDULE, this.client.deleteBellSchedule({ id }));
  }

  async overrideScheduleForDate({ date, ...override }: ScheduleOverride): Promise<void> {
    // Only the date needs converting to the wire format; the other properties pass through as they
    // are.
    const call = this.client.overrideBellScheduleForDate({ ...override, date: toDateTime(date) });
    await this.calls.write(failed.OVERRIDE_SCHEDULE, call);
  }

  /**
   * The request is made inside `fetch`, so creating the cache entry sends nothing by itself.
   */
  private cacheList(key: string, includeNoSchedule: boolean) {
    const fetch = async () => {
      const call = this.client.getBellSchedules({ includeNoSchedule });
      return (await this.calls.read(failed.FETCH_SCHEDULES, call)).bellSchedule;
    };
    return inject(CacheService).create(key, fetch, ONE_HOUR);
  }
}
