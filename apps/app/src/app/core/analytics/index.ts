export { AnalyticsService, isAnalyticsEnabled } from './analytics-service.ts';
export { AppAnalyticsService } from './app-analytics-service.ts';
