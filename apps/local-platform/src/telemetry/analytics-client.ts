import { AnalyticsClient } from '#generated/services/analytics_client';
import { platformService } from '../platform-service.ts';
import { telemetry } from './telemetry.ts';

const access = { serverEmitEvent: 'open' } as const;

export const analyticsClient = platformService(AnalyticsClient, access, school => ({
  serverEmitEvent(event) {
    telemetry(school).events.push(event);
    return {};
  },
}));
