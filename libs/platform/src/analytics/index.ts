export { type AnalyticsIdentity, AppAnalyticsPort } from './app-analytics-port.ts';
export { FirebaseAnalytics } from './firebase-analytics.ts';
export { HostedAnalytics } from './hosted-analytics.ts';
export { UserpilotAnalyticsPort } from './userpilot-analytics-port.ts';
