export {
  type SorlaStats,
  StatsService,
  USER_STATS_CHANGED,
  type UserStats,
} from './stats-service.ts';
