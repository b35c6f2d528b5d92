/*
 * Turns stored passes into rows for reports, filters them and adds them up. `reportedPasses` walks
 * through the passes of a school, drops those the caller may not see or that fail a filter, and
 * wraps the rest in `ReportedPass`. A row takes its end, status and times from `figuresOf`, which
 * compares the stored dates with the clock. `totalsOf` sums such rows, and `reportedStatus`
 * applies the same rules to a bare pass.
 */
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { approverOf } from '#domain/hall-pass/approver-of.ts';
import { HallPassStatus, makePassStatusDetails } from '#domain/hall-pass/hall-pass-status.ts';
import { hallPassReportScope, passReturnTime } from '#domain/hall-pass/hall-pass-reports.ts';
import { HallPassCreatedBy } from '#domain/report/report-filters.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import type { HallPassType } from '#generated/hall_pass';
import type { HallPassReportFilters } from '#generated/stats_report';
import { clock } from '../clock.ts';
import { displayNameOf } from '../people/person-view.ts';
import type { ReportContext } from '../reports/define-report.ts';
import { isSelected, reportFilter } from '../reports/report-filter.ts';
import { hasPermission } from '../roles/permissions-of.ts';
import type { Person, School } from '../school.ts';
import { getSetting } from '../sorla/sorla-settings.ts';
import { type StoredPass, hallPasses, typeOf } from './hall-passes.ts';
import { isIssuedBy } from './pass-rights.ts';
import { currentPass, denierOf } from './pass-view.ts';
import { pastPasses } from './past-passes.ts';

/**
 * A pass with the figures for reports. Times are in seconds. The figures are calculated on first
 * use, because a page of the history needs them for a hundred of many thousands of passes.
 */
export class ReportedPass {
  readonly pass: StoredPass;
  readonly student: Person;
  readonly start: Date;
  private readonly school: School;
  /**
   * Filled by the first read of `figures` and kept for the life of the row.
   */
  private known: ReturnType<typeof figuresOf> | undefined;

  constructor(school: School, pass: StoredPass, student: Person, start: Date) {
    this.school = school;
    this.pass = pass;
    this.student = student;
    this.start = start;
  }

  get type(): HallPassType | undefined {
    return typeOf(this.school, this.pass);
  }
  /**
   * The name in the person's current record wins. The name kept with the approval serves only when
   * the school has no such person.
   */
  get approvedBy(): string | undefined {
    const view = approverOf(this.pass);
    const person = this.school.people.get(view?.personHash ?? '');
    return person ? displayNameOf(person) : view?.displayName;
  }
  /** The rule or the person that has refused it. */
  get deniedBy(): string {
    // `||` makes an empty reason fall through to the person too, which `??` would not do.
    return this.pass.deniedByReason || denierOf(this.school, this.pass);
  }
  /**
   * Until the start, the classes come from `currentPass`, and from then on from the pass itself.
   * The first class decides, and without classes there is no period.
   */
  get period(): string | undefined {
    const isLater = this.start > clock.now();
    const { currentClasses } = isLater ? currentPass(this.school, this.pass) : this.pass;
    return currentClasses[0]?.period;
  }
  get end(): Date | undefined {
    return this.figures.end;
  }
  get status(): string {
    return this.figures.status;
  }
  /** 0 until the student has returned. */
  get passTime(): number {
    return this.figures.passTime;
  }
  get lateTime(): number {
    return this.figures.lateTime;
  }

  /**
   * The clock is read once per row, so the end, the status and the times agree with each other
   * even if time moves on between two reads.
   */
  private get figures() {
    return (this.known ??= figuresOf(this.pass, this.start, clock.now()));
  }
}

/** Every pass that has not been archived. */
export const allPasses = (school: School): StoredPass[] =>
  [...pastPasses(school), ...hallPasses(school).passes].filter(({ isArchived }) => !isArchived);

export const scopeOf = (school: School, caller: Person) =>
  hallPassReportScope({
    role: caller.role,
    hasPermission: permission => hasPermission(school, caller, permission),
    mayStaffViewReports: getSetting(school, SorlaSettingKey.PASS_STAFF_VIEW_REPORTS),
  });

/** Returns the passes that match the filters and that the caller may see, the latest first. */
export function reportedPasses(context: ReportContext<HallPassReportFilters>): ReportedPass[] {
  const { school, caller, filters, run } = context;
  // A run covers all passes, whatever the scope of the caller.
  const seesAll = !!run || scopeOf(school, caller) === 'all';
  const { people, matches } = reportFilter(context);

  const found: ReportedPass[] = [];
  for (const pass of allPasses(school)) {
    // Every scope other than 'all' narrows the report to the passes the caller has issued.
    if (!seesAll && !isIssuedBy(pass, caller)) continue;
    const start = fromDateTime(pass.startDateTime!);
    const studentHash = pass.recipientPersonView!.personHash;
    const authorHash = pass.authorPersonView?.personHash;
    if (!matches(start, studentHash, authorHash) || !matchesPassFilters(pass, filters)) continue;
    const reported = new ReportedPass(school, pass, people.get(studentHash)!, start);
    // The status has to be calculated, so it is tested last and only if the filter names one.
    if (!filters.status.length || filters.status.includes(reported.status)) found.push(reported);
  }
  // Sorting is stable, so the reversal settles ties: of two passes with the same start, the one
  // found later comes first.
  return found.reverse().sort((a, b) => b.start.getTime() - a.start.getTime());
}

function matchesPassFilters(pass: StoredPass, filters: HallPassReportFilters): boolean {
  // Compares with the opposite creator, so a filter value that is neither STAFF nor STUDENT lets
  // both kinds through.
  const otherCreator = pass.studentCreated ? HallPassCreatedBy.STAFF : HallPassCreatedBy.STUDENT;
  return (
    filters.studentCreated !== otherCreator &&
    isSelected(filters.passType, pass.typeId) &&
    isSelected(filters.deniedBy, pass.deniedByError) &&
    isSelected(filters.deniedByBlackout, pass.deniedByBlackout) &&
    isSelected(filters.deniedByNoParty, pass.deniedByNoParty)
  );
}

/** Reports show a pass as overdue if it ended after its time. A stored status has priority. */
function figuresOf(pass: StoredPass, start: Date, now: Date) {
  const expire = pass.expiredDateTime && fromDateTime(pass.expiredDateTime);
  const end = passReturnTime(pass, now);
  // Only an approved pass with an expiry can be late. Without an end the time keeps running: an
  // expiry at 10:00:00 and a clock at 10:05:30 make 330.
  const lateTime = expire && pass.approvalDate ? secondsBetween(expire, end ?? now) : 0;
  const passTime = end ? secondsBetween(start, end) : 0;
  // A stored status replaces only the label. The pass keeps its calculated end and times.
  const figures = (status: string) => ({ end, passTime, lateTime, status: pass.status || status });
  // Has to precede the test of `end`, because a late return meets both conditions. It also catches
  // a pass that is past its expiry and has no end.
  if (lateTime) return figures(HallPassStatus.OVERDUE);
  if (end) return figures(HallPassStatus.ENDED);

  // Only passes that are not late and have no end get this far. Dates that are not set stay
  // unconverted.
  const [plannedEnd, denied] = [pass.endedTime, pass.deniedTime].map(
    one => one && fromDateTime(one),
  );
  return figures(
    makePassStatusDetails(now, start, expire, plannedEnd, !pass.approvalDate, denied).state,
  );
}

/**
 * Calculates anew on each call, so unlike a row it follows the clock.
 */
export const reportedStatus = (pass: StoredPass): string =>
  figuresOf(pass, fromDateTime(pass.startDateTime!), clock.now()).status;

/**
 * Counts whole seconds, rounded down, so 1,999 milliseconds make 1. A reversed pair of dates makes
 * 0 instead of a negative time.
 */
const secondsBetween = (from: Date, until: Date) =>
  Math.max(0, Math.floor((until.getTime() - from.getTime()) / 1000));

/** Returns the totals of the passes. `totalPasses` counts only granted ones. */
export function totalsOf(passes: readonly ReportedPass[]) {
  const totals = {
    totalPasses: 0,
    totalTime: 0,
    totalDenied: 0,
    totalOverridden: 0,
    noOfLatePasses: 0,
    totalLateTime: 0,
  };
  for (const { pass, status, passTime, lateTime } of passes) {
    // An approval outweighs a denial, and a pass with neither is in neither total.
    if (pass.approvalDate) totals.totalPasses++;
    else if (pass.deniedTime) totals.totalDenied++;
    if (status === HallPassStatus.OVERRIDDEN) totals.totalOverridden++;
    // Goes by the time and not by the status, so a late pass with another stored status counts
    // too.
    if (lateTime) totals.noOfLatePasses++;
    totals.totalTime += passTime;
    totals.totalLateTime += lateTime;
  }
  return totals;
}
