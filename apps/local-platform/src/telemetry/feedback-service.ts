import { FeedbackService } from '#generated/services/feedback_service';
import { platformService } from '../platform-service.ts';
import { telemetry } from './telemetry.ts';

const access = { sendFeedback: 'signed in' } as const;

export const feedbackService = platformService(FeedbackService, access, school => ({
  sendFeedback(feedback) {
    telemetry(school).feedback.push(feedback);
    return {};
  },
}));
