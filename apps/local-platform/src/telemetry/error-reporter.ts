import { ErrorReporter } from '#generated/services/error_reporter';
import { platformService } from '../platform-service.ts';
import { telemetry } from './telemetry.ts';

const access = { sendErrorReport: 'open' } as const;

export const errorReporter = platformService(ErrorReporter, access, school => ({
  sendErrorReport(report) {
    telemetry(school).errorReports.push(report);
    return {};
  },
}));
