export { type SorlaStats, StatsService, type UserStats } from './stats-service.ts';
