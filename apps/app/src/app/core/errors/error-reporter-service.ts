import { Service, inject } from '@angular/core';
import { ErrorPriority } from '#generated/app_config';
import { ErrorReporter } from '#generated/services/error_reporter';
import { Monitoring } from '#platform/monitoring';
import { grpcClient } from '#wire/client';
import { AnalyticsService } from '#app/core/analytics';

/** Tells the backend of what should not happen, such as a link to a person who is not there. */
@Service()
export class ErrorReporterService {
  private readonly analytics = inject(AnalyticsService);
  private readonly client = grpcClient(ErrorReporter);
  private readonly monitoring = inject(Monitoring);

  /** `errorContext` names the place that reports. Ends well even if the report doesn't arrive. */
  async sendErrorReport(
    errorContext: string,
    errorMessage: string,
    errorPriority = ErrorPriority.LOGONLY,
  ): Promise<void> {
    this.analytics.sendException(`[${errorContext}]: ${errorMessage}`, errorPriority);
    try {
      await this.client.sendErrorReport({ errorPriority, errorMessage, errorContext });
    } catch (error) {
      this.monitoring.capture(error);
    }
  }
}
