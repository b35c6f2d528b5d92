import type { EmitEventRequest } from '#generated/analytics';
import type { ErrorReportRequest } from '#generated/app_config';
import type { SendFeedbackRequest } from '#generated/feedback';
import { schoolData } from '../school.ts';

/** What the clients told of their errors and of their use, and people of the application. */
export const telemetry = schoolData(() => ({
  errorReports: [] as ErrorReportRequest[],
  events: [] as EmitEventRequest[],
  feedback: [] as SendFeedbackRequest[],
}));
