/*
 * Answers the calls that list, fetch, save, delete and switch scheduled reports for one school,
 * under the permission to manage them. Setting up the service also starts the checks for due
 * reports of that school. Calls for an existing schedule share one lookup, which hides what lies
 * outside the caller's scope. Saving finishes its checks before it writes, so a refused schedule
 * changes neither the map nor the last ID. The SFTP password is stored beside the report, and the
 * report itself has it blank.
 */
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError, type HandlerContext } from '@connectrpc/connect';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { DeliveryType } from '#domain/scheduled-report/scheduled-report-options.ts';
import { DateTimeSchema } from '#generated/common';
import { type ScheduledReport, ScheduledReportSchema } from '#generated/scheduled_report';
import { StatsReportManager } from '#generated/services/stats_report_manager';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { displayNameOf } from '../people/person-view.ts';
import { platformService } from '../platform-service.ts';
import { reportPerson } from '../reports/report-person.ts';
import { requireRight } from '../roles/actor-of.ts';
import { maySeeLists } from '../user-lists/members-of-lists.ts';
import { checkSchedule, hasRuns } from './check-schedule.ts';
import { keepRunning } from './run-due-reports.ts';
import { isInScope, scopeOf } from './report-scope.ts';
import { scheduledReports } from './scheduled-reports.ts';

const MANAGES = [Permission.SCHEDULED_REPORTS_MANAGE] as const;

const access = {
  listScheduledReports: MANAGES,
  getScheduledReport: MANAGES,
  upsertScheduledReport: MANAGES,
  deleteScheduledReport: MANAGES,
  activateScheduledReport: MANAGES,
} as const;

/**
 * A report without a filter, or with one that names no lists, gives an empty array, so callers
 * needn't handle undefined.
 */
const listsIn = ({ filters }: ScheduledReport): readonly number[] => filters.value?.user ?? [];

export const scheduleCalls = platformService(StatsReportManager, access, school => {
  const data = scheduledReports(school);
  keepRunning(school);

  // Gives the same error for an unknown ID and for a schedule out of scope, so a caller can't find
  // out which IDs exist elsewhere.
  function require(id: number, context: HandlerContext) {
    const found = data.schedules.get(id);
    if (found && isInScope(school, callerOf(context), found)) return found;
    throw new ConnectError('There is no such scheduled report', Code.NotFound);
  }

  return {
    listScheduledReports: (_, context) => ({
      scheduledReports: [...data.schedules.values()]
        .filter(one => isInScope(school, callerOf(context), one))
        .map(({ report, ownerHash }) => {
          const { id, name, reportType, frequency, time, deliveryType, day, active } = report;
          const { createdById, createdAt } = report;
          const creator = school.people.get(ownerHash);
          return {
            id,
            name,
            reportType,
            frequency,
            time,
            deliveryType,
            day,
            active,
            createdBy: creator ? displayNameOf(creator) : report.createdBy,
            createdById,
            ...(createdAt && { createdAt }),
          };
        }),
    }),

    getScheduledReport: ({ id }, context) => ({ scheduledReport: require(id, context).report }),

    upsertScheduledReport({ scheduledReport: sent = create(ScheduledReportSchema) }, context) {
      // ID 0 means a new schedule. Another ID must belong to a schedule in the caller's scope, or
      // the call ends here.
      const before = sent.id ? require(sent.id, context) : undefined;
      const isForServer = sent.deliveryType.includes(DeliveryType.SFTP);
      // The stored password must not be sent to a new host, whose owner could read it.
      const known = before?.report.sftpHost === sent.sftpHost ? before.sftpPassword : '';
      // A blank password means "keep the stored one", because the client never got it back.
      // Without SFTP delivery the password is dropped.
      const sftpPassword = isForServer ? sent.sftpPassword || known : '';
      checkSchedule(school, sent, sftpPassword);
      // A colleague may have set up the filter, or the list may have become private.
      const newLists = listsIn(sent).filter(
        one => !(before && listsIn(before.report).includes(one)),
      );
      requireRight(maySeeLists(school, callerOf(context), newLists));

      // A report can't run without a creator.
      const creator = school.people.get(before?.ownerHash ?? '') ?? callerOf(context);
      // An edit keeps its ID and creation time. The counter goes up just for a new schedule.
      const { id, createdAt } = before?.report ?? {
        id: ++data.lastId,
        createdAt: create(DateTimeSchema, toDateTime(clock.now())),
      };
      const createdById = reportPerson(school, creator).id;
      const own = { id, createdBy: displayNameOf(creator), createdById, createdAt };
      // The order matters: what the client sent about ID, creator and creation time is
      // overwritten.
      const report = { ...sent, ...own, name: sent.name.trim(), sftpPassword: '' };
      // An edit keeps the schools of the first save, even if somebody else becomes the creator.
      const { schools } = before ?? scopeOf(school, creator);
      data.schedules.set(id, { report, sftpPassword, ownerHash: creator.hash, schools });
      return { scheduledReport: report };
    },

    deleteScheduledReport({ id }, context) {
      data.schedules.delete(require(id, context).report.id);
      return {};
    },

    activateScheduledReport({ id }, context) {
      const { report, ...others } = require(id, context);
      // Checked just when switching on, so a schedule without runs can still be switched off.
      if (!report.active && !hasRuns(school, report)) {
        throw new ConnectError('The bell schedule was deleted', Code.FailedPrecondition);
      }
      data.schedules.set(id, { ...others, report: { ...report, active: !report.active } });
      return {};
    },
  };
});
