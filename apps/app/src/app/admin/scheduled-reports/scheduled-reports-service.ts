import { Service, inject } from '@angular/core';
import {
  type ScheduledReportRecord,
  type ScheduledReportSummary,
  fromScheduledReportProto,
  fromScheduledReportSummaryProto,
  toScheduledReportProto,
} from '#domain/scheduled-report/scheduled-report-mappers.ts';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { FailureService } from '#ui/failure/failure-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';

type StoredReport = ReturnType<typeof fromScheduledReportProto>;
type ReportToStore = Parameters<typeof toScheduledReportProto>[0];

/** Reads and changes the scheduled reports. Failed calls reject; the caller shows them. */
@Service()
export class ScheduledReportsService {
  private readonly failures = inject(FailureService);
  private readonly client = grpcClient(StatsReportManager);

  async get(id: number): Promise<StoredReport> {
    return fromScheduledReportProto(
      (await this.client.getScheduledReport({ id })).scheduledReport!,
    );
  }

  /** Leaves out reports that this version can't show, such as those of a newer type. */
  async getAll(): Promise<ScheduledReportSummary[]> {
    const { scheduledReports } = await this.client.listScheduledReports({});
    return scheduledReports.flatMap(report => {
      try {
        return fromScheduledReportSummaryProto(report);
      } catch (error) {
        this.failures.report(error);
        return [];
      }
    });
  }

  create(report: ReportToStore): Promise<StoredReport> {
    return this.store(report);
  }

  /** Keeps the stored password if the record has none. */
  update(report: ScheduledReportRecord): Promise<StoredReport> {
    return this.store(report);
  }

  async delete(id: number): Promise<void> {
    await this.client.deleteScheduledReport({ id });
  }

  /**
   * The call inverts the stored state, so it is made only if a colleague hasn't done that already.
   */
  async setActive(id: number, active: boolean): Promise<void> {
    const { report } = await this.get(id);
    if (report.active !== active) await this.client.activateScheduledReport({ id });
  }

  private async store(report: ReportToStore): Promise<StoredReport> {
    const scheduledReport = toScheduledReportProto(report);
    const answer = await this.client.upsertScheduledReport({ scheduledReport });
    return fromScheduledReportProto(answer.scheduledReport!);
  }
}
