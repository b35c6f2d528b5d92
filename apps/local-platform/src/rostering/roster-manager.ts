/*
 * Lists a school's sync runs in pages, in their stored order, which has the newest first because
 * the publisher adds runs at the front.
 */
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import { RosterManager } from '#generated/services/roster_manager';
import { platformService } from '../platform-service.ts';
import { sis } from './sis.ts';

const access = { getRosterJobs: [Permission.SORLA_ACCOUNT_MANAGE] } as const;

export const rosterManager = platformService(RosterManager, access, school => ({
  // An offset of 20 with a limit of 10 gives entries 20 to 29, and one past the end gives an empty
  // list.
  getRosterJobs: ({ offset, limit }) => ({
    jobs: sis(school)
      .syncs.slice(offset, offset + limit)
      .map(({ at }) => ({ enqueuedAt: toDateTime(at), type: 'sis_sync', success: true })),
  }),
}));
