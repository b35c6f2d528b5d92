import type { EmitEventRequest } from '#generated/analytics';
import type { ErrorReportRequest } from '#generated/app_config';
import type { SendFeedbackRequest } from '#generated/feedback';
import { schoolData } from '../school.ts';

/** The errors and usage data that clients have reported, and the feedback of users. */
export const telemetry = schoolData(() => ({
  errorReports: [] as ErrorReportRequest[],
  events: [] as EmitEventRequest[],
  feedback: [] as SendFeedbackRequest[],
}));
