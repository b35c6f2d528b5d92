import { Service, inject } from '@angular/core';
import { parseISO } from 'date-fns';
import { CacheKey } from '#app/core/cache/cache-key.ts';
import { CacheService } from '#app/core/cache/cache-service.ts';
import { ErrorHandlerService } from '#app/core/errors/error-handler-service.ts';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { type ReportDateRange, formatReportDay } from '#domain/report/report-date-range.ts';
import type { PlainMessage } from '#domain/type/plain-message.ts';
import { SorlaManager } from '#generated/services/sorla_manager';
import type {
  GetSorlaStatsForPersonResponse,
  GetStatsForStudentResponse,
} from '#generated/sorla_manager';
import { FailureService } from '#ui/failure/failure-service.ts';
import { StreamManager } from '#ui/stream-manager/stream-manager.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';

export type UserStats = PlainMessage<GetStatsForStudentResponse>;
export type SorlaStats = PlainMessage<GetSorlaStatsForPersonResponse>;

const StatsMessages = { USER_STATS_ERROR: 'Failed to user stats' } as const;

export const USER_STATS_CHANGED = 'UserStatsChanged';

/** The summary counts of the dashboards. `revalidate` skips the cache. */
@Service()
export class StatsService {
  private readonly cache = inject(CacheService);
  private readonly client = grpcClient(SorlaManager);
  private readonly errorHandler = inject(ErrorHandlerService);
  private readonly failures = inject(FailureService);
  private readonly streams = inject(StreamManager);

  private readonly userStats = this.cache.create(
    CacheKey.STATS_USER,
    (studentHash: string) => this.client.getStatsForStudent({ studentHash }),
    { ttl: 60 },
  );
  private readonly sorlaStats = this.cache.create(
    CacheKey.STATS_SORLA,
    (firstDay: string, lastDay: string) =>
      this.client.getSorlaStatsForPerson({
        startDate: toDate(parseISO(firstDay)),
        endDate: toDate(parseISO(lastDay)),
      }),
    { ttl: 480 },
  );

  async getStatsForUser(personHash: string, { revalidate = false } = {}): Promise<UserStats> {
    try {
      return await this.userStats[revalidate ? 'revalidate' : 'get'](personHash);
    } catch (error) {
      throw this.errorHandler.gateWayError(StatsMessages.USER_STATS_ERROR, error);
    }
  }

  /** Call this after an event that changes a person's figures. */
  refreshUserStats(): void {
    this.cache.clearCacheByNamespace(CacheKey.STATS_USER);
    void this.streams.restartStreams(USER_STATS_CHANGED);
  }

  /** Resolves to undefined when the call fails. */
  async getSorlaStats(
    { startDate, endDate }: ReportDateRange,
    { revalidate = false } = {},
  ): Promise<SorlaStats | undefined> {
    const read = this.sorlaStats[revalidate ? 'revalidate' : 'get'];
    try {
      return await read(formatReportDay(startDate), formatReportDay(endDate));
    } catch (error) {
      this.failures.report(error);
      return undefined;
    }
  }
}
