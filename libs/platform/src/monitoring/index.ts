export { HostedMonitoring } from './hosted-monitoring.ts';
export { Monitoring } from './monitoring.ts';
