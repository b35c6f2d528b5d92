import { Service, inject } from '@angular/core';
import { ErrorPriority } from '#generated/app_config';
import { ErrorReporter } from '#generated/services/error_reporter';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { AnalyticsService } from '#app/core/analytics/analytics-service.ts';

/** Reports unexpected conditions to the backend, such as a link to a missing person. */
@Service()
export class ErrorReporterService {
  private readonly analytics = inject(AnalyticsService);
  private readonly client = grpcClient(ErrorReporter);
  private readonly monitoring = inject(Monitoring);

  /** `errorContext` names the place that reports. Resolves even if the call fails. */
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
