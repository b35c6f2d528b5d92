/*
 * Turns the recorded events of a Sorla into usage figures and grades those figures. healthCounts
 * collects the events of the last 30 days and derives counts, averages per student and
 * percentages. healthScores takes that result together with the headcount, measures each against a
 * target and averages the scores into totals. Both rely on the same division helper, which makes
 * an empty Sorla come out as 0 instead of NaN.
 */
import { subDays } from 'date-fns/subDays';
import { type HealthQuality, HealthScoreKey as Key } from '#domain/sorla-directory/health-score.ts';
import { clock } from '../clock.ts';
import { groups } from '../groups/groups.ts';
import type { School } from '../school.ts';
import { type CounterName, countedEvents } from '../stats/counters.ts';
import { isDormant } from '../stats/dormant-events.ts';
import { userLists } from '../user-lists/user-lists.ts';

interface Headcount {
  readonly students: number;
  readonly registeredStudents: number;
  readonly total: number;
  readonly monthlyActive: number;
  readonly isSynced: boolean;
}

/**
 * Returns 0 for a whole of 0, so a Sorla without students or members yields zeros rather than NaN
 * or Infinity.
 */
const share = (part: number, whole: number) => (whole ? part / whole : 0);
const percent = (part: number, whole: number) => Math.round(100 * share(part, whole));

/** Figures about the last 30 days of a Sorla. Averages are per student. */
export function healthCounts(school: School, students: number) {
  const since = subDays(clock.now(), 30).getTime();
  // An event exactly 30 days old still counts, because the lower bound is inclusive.
  const recent = (name: CounterName) =>
    countedEvents(name, school).filter(({ time }) => time.getTime() >= since);
  const counts: Partial<Record<CounterName, number>> = {};
  // Remembers each count, since most names are needed twice, for the figure and for its average. A
  // count of 0 is remembered as well, because ??= recalculates only null and undefined.
  const count = (name: CounterName) => (counts[name] ??= recent(name).length);
  // Rounds to two decimals by rounding the hundredfold: 25 events among 200 students are 0.125
  // each, which becomes 12.5, then 13 and finally 0.13.
  const average = (name: CounterName) => Math.round(100 * share(count(name), students)) / 100;
  // The set counts a person once, however many points they received. Events without a person add
  // nothing.
  const awarded = new Set(recent('pointCount').flatMap(({ personHash }) => personHash ?? []));
  // People with a grade count as students. Staff, and people who are no longer in the school, drop
  // out here, so that the percentage compares students with students.
  const awardedStudents = [...awarded].filter(hash => school.people.get(hash)?.grade);
  return {
    userListCount: isDormant(school) ? 0 : userLists(school).length,
    groupCount: isDormant(school) ? 0 : groups(school).size,
    hallPassCountInLast30Days: count('hallPassCount'),
    hallPassDeniedCountInLast30Days: count('hallPassDeniedCount'),
    hallPassAvg: average('hallPassCount'),
    postCountInLast30Days: count('postCount'),
    checkinCount: count('checkinCount'),
    checkInReasonAvg: average('checkinCount'),
    checkInEventCount: count('eventCheckinCount'),
    checkInEventAvg: average('eventCheckinCount'),
    numberOfBehaviorsInLast30Days: count('behaviorCount'),
    behaviorAvg: average('behaviorCount'),
    numberOfConsquencesIssuedByAutomationInLast30Days: count('automatedConsequenceCount'),
    consequenceAvg: average('automatedConsequenceCount'),
    pointActionCount: count('pointCount'),
    pointActionAvg: average('pointCount'),
    studentsPointsReceivedPercent: percent(awardedStudents.length, students),
    flexRegistrationCount: count('flexRegistrationCount'),
    flexRegisteredAvg: average('flexRegistrationCount'),
    flexCheckinCount: count('flexCheckinCount'),
    flexCheckInAvg: average('flexCheckinCount'),
    // The platform doesn't know the real number of students, so everybody counts as added.
    totalUsersAddedPercent: percent(students, students),
  };
}

/**
 * A score is the percentage of its target that a figure has reached, at most 100. The totals are
 * averages of the scores.
 */
export function healthScores(counts: ReturnType<typeof healthCounts>, people: Headcount) {
  // The default target of 1 suits averages: 0.4 hall passes per student score 40, and one or more
  // score 100. With a target of 20, 7 posts score 35 and 30 posts are cut from 150 to 100.
  const reached = (figure: number, target = 1) => Math.min(100, percent(figure, target));
  const general = {
    [Key.MONTHLY_ACTIVE_USERS_SCORE]: reached(people.monthlyActive, people.total),
    [Key.STUDENTS_REGISTERED_SCORE]: reached(people.registeredStudents, people.students),
    [Key.TOTAL_USERS_ADDED_SCORE]: counts.totalUsersAddedPercent,
    [Key.SIS_SCORE]: people.isSynced ? 100 : 0,
  };
  // The four general scores are parts too, so they enter the overall score next to the twelve
  // module scores. All 16 weigh the same: a module that goes from 0 to 100 raises the total by
  // about 6 points.
  const parts = {
    ...general,
    [Key.HALL_PASS_SCORE]: reached(counts.hallPassCountInLast30Days, 100),
    [Key.HALL_PASS_AVERAGE_SCORE]: reached(counts.hallPassAvg),
    [Key.POST_SCORE]: reached(counts.postCountInLast30Days, 20),
    [Key.GROUP_SCORE]: reached(counts.groupCount, 10),
    [Key.BEHAVIOR_SCORE]: reached(counts.behaviorAvg),
    [Key.CONSEQUENCE_SCORE]: reached(counts.consequenceAvg, 0.05),
    [Key.POINT_ACTION_SCORE]: reached(counts.pointActionAvg),
    [Key.POINTS_RECEIVED_SCORE]: counts.studentsPointsReceivedPercent,
    [Key.CHECK_IN_REASON_SCORE]: reached(counts.checkInReasonAvg),
    [Key.CHECK_IN_EVENT_SCORE]: reached(counts.checkInEventAvg),
    [Key.FLEX_REGISTERED_SCORE]: reached(counts.flexRegisteredAvg),
    [Key.FLEX_CHECK_IN_SCORE]: reached(counts.flexCheckInAvg),
  };
  // The Record type makes the compiler demand a score for every key, so a new key can't be
  // forgotten here. The general score averages its four parts alone: 60, 80, 100 and 0 give 60.
  const scores: Record<Key, number> = {
    ...parts,
    [Key.GENERAL_SCORE]: mean(Object.values(general)),
    [Key.SORLA_SCORE]: mean(Object.values(parts)),
    [Key.SORLA_SCORE_PCT]: mean(Object.values(parts)),
  };
  return Object.entries(scores).map(([key, score]) => ({ key, score, quality: qualityOf(score) }));
}

/**
 * Needs at least one score, because reduce without a start value throws on an empty list.
 */
const mean = (scores: readonly number[]) =>
  Math.round(scores.reduce((sum, score) => sum + score) / scores.length);

/**
 * The limits belong to the better grade: 70 is good, 69 and 35 are fair, 34 is poor.
 */
function qualityOf(score: number): HealthQuality {
  if (score >= 70) return 'good';
  return score >= 35 ? 'fair' : 'poor';
}
