import type { ScheduledReportMinimal } from '#generated/scheduled_report';
import type { StatsReportManager } from '#generated/services/stats_report_manager';
import { findNewRecord, newRecordIn } from './find-new-record.ts';
import { savedChallengeResponses, savedPollAnswers, savedPostAnswers } from './saved-answers.ts';
import { savedBehaviors, savedCheckins, savedPoints } from './saved-awards.ts';
import {
  savedComments,
  savedGroupPlacements,
  savedGroups,
  savedMessages,
  savedPlacements,
} from './saved-content.ts';
import { savedPasses } from './saved-passes.ts';
import { savedPeople } from './saved-people.ts';
import { savedRegistrations } from './saved-registrations.ts';
import { type Finder, finders } from './search.ts';

const savedReports = finders<typeof StatsReportManager>({
  async upsertScheduledReport(request, search) {
    const saved = await findNewRecord<ScheduledReportMinimal>(
      'listScheduledReports',
      request,
      search,
    );
    if (!saved) return undefined;
    const { scheduledReport } = await search.client.getScheduledReport({ id: saved.id });
    return { scheduledReport };
  },
});

/**
 * Finds what a call has saved, by service and call. Calls without an entry save something that
 * can't be read, or that can't be distinguished from older records.
 */
export const SAVED_RECORDS: Readonly<Record<string, Readonly<Record<string, Finder>>>> = {
  AutomationManager: { createAutomation: newRecordIn('listAutomations') },
  BellScheduleManager: { upsertBellSchedule: newRecordIn('getBellSchedules') },
  ChallengeResponse: savedChallengeResponses,
  CheckinManager: savedCheckins,
  CommentManager: savedComments,
  DateRangePresets: { createDateRangePreset: newRecordIn('getDateRangePresets') },
  FlexTimeManager: {
    upsertFlexTimeActivity: newRecordIn('listFlexTimeActivities'),
    upsertFlexTimePeriod: newRecordIn('listFlexTimePeriods'),
  },
  HallPassManager: savedPasses,
  MembershipListManager: { updateMembershipList: newRecordIn('getMembershipLists') },
  Messaging: savedMessages,
  PbisManager: savedBehaviors,
  PeopleManager: savedPeople,
  PointsManager: savedPoints,
  PollAnswer: savedPollAnswers,
  PostManager: savedPostAnswers,
  RegistrationManager: savedRegistrations,
  SorlaContent: savedPlacements,
  SorlaGroup: savedGroups,
  SorlaGroupContent: savedGroupPlacements,
  SorlaManager: {
    upsertSorlaDistrict: newRecordIn('getSorlaDistricts'),
    upsertSorlaPartner: newRecordIn('getSorlaPartners'),
  },
  StatsReportManager: savedReports,
  TermManager: { createTerm: newRecordIn('getTerms') },
  UserLists: { createUserList: newRecordIn('listUserLists') },
};
