import type { ValueOf } from '../type/value-of.ts';

/** The keys of the scores among a dashboard row's statistics. */
export const HealthScoreKey = {
  SORLA_SCORE_PCT: 'sorlaScorePercent',
  SORLA_SCORE: 'sorlaScore',
  GENERAL_SCORE: 'generalScore',
  MONTHLY_ACTIVE_USERS_SCORE: 'monthlyActiveUsersScore',
  HALL_PASS_SCORE: 'hallPassScore',
  HALL_PASS_AVERAGE_SCORE: 'hallPassAvgScore',
  POST_SCORE: 'postScore',
  GROUP_SCORE: 'groupScore',
  BEHAVIOR_SCORE: 'behaviorScore',
  CONSEQUENCE_SCORE: 'consequenceScore',
  POINT_ACTION_SCORE: 'pointActionScore',
  POINTS_RECEIVED_SCORE: 'pointsReceivedScore',
  CHECK_IN_REASON_SCORE: 'checkInReasonScore',
  CHECK_IN_EVENT_SCORE: 'checkInEventScore',
  FLEX_REGISTERED_SCORE: 'flexRegisteredScore',
  FLEX_CHECK_IN_SCORE: 'flexCheckInScore',
  TOTAL_USERS_ADDED_SCORE: 'totalUsersAddedScore',
  SIS_SCORE: 'sisScore',
  STUDENTS_REGISTERED_SCORE: 'studentsRegisteredScore',
} as const;
export type HealthScoreKey = ValueOf<typeof HealthScoreKey>;

export type HealthQuality = 'good' | 'fair' | 'poor';
