import { Code, ConnectError } from '@connectrpc/connect';
import { isSameSecond } from 'date-fns/isSameSecond';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { Permission } from '#domain/role/permission.ts';
import type { DateTime } from '#generated/common';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import { classFields, dateTimeOf, isOver } from './hall-passes.ts';
import { announce } from './pass-notices.ts';
import { currentPass } from './pass-view.ts';
import { findType } from './issue-passes.ts';
import { ensureMayLeave, followClock, isOut } from './pass-lifecycle.ts';
import { allPasses, reportedStatus } from './reported-passes.ts';

const access = {
  archiveHallPass: [Permission.HALL_PASS_TYPE_MANAGE],
  updateHallPass: [Permission.HALL_PASS_TYPE_MANAGE],
} as const;

/** Changes to past passes. */
export const archiveCalls = platformService(HallPassManager, access, school => ({
  updateHallPass({ hallPass: editable }, context) {
    const sent = editable?.hallPass;
    const pass = allPasses(school).find(({ id }) => id === sent?.id);
    const studentHash = pass?.recipientPersonView!.personHash ?? '';
    if (!sent || !pass || !visiblePerson(school, callerOf(context), studentHash)) {
      throw new ConnectError('No such pass', Code.NotFound);
    }
    const { startDateTime, endedTime, typeId, note } = sent;
    if (!startDateTime || (endedTime && fromDateTime(endedTime) <= fromDateTime(startDateTime))) {
      throw new ConnectError('The end must be after the start', Code.InvalidArgument);
    }
    if (typeId !== pass.typeId) findType(school, typeId);
    // Moving the start also moves the end, so that the allowed time stays the same. Until the student
    // has returned, the same goes for the time at which the pass ends by itself.
    const shift = +fromDateTime(startDateTime) - +fromDateTime(pass.startDateTime!);
    const moved = (time: DateTime | undefined) =>
      time && dateTimeOf(new Date(+fromDateTime(time) + shift));
    const wasOver = isOver(pass);
    const sameEnd = wasOver ? pass.endedTime : moved(pass.endedTime);
    const isSameEnd =
      !endedTime ||
      (!!pass.endedTime && isSameSecond(fromDateTime(endedTime), fromDateTime(pass.endedTime)));
    const manuallyUpdatedAt = dateTimeOf(clock.now());
    const corrected = {
      ...pass,
      typeId,
      note,
      startDateTime,
      expiredDateTime: moved(pass.expiredDateTime),
      endedTime: isSameEnd ? sameEnd : endedTime,
      manuallyUpdatedAt,
      ...(shift && classFields(school, studentHash, fromDateTime(startDateTime))),
    };
    // The correction of a planned or past pass may let the student out now.
    if (!isOut(pass) && isOut(corrected)) ensureMayLeave(school, corrected);
    Object.assign(pass, corrected);
    followClock(school, pass);
    // Otherwise the student's open page would go on showing the old times.
    if (!isOver(pass)) announce(school, pass, 'corrected');
    else if (!wasOver) announce(school, pass, 'ended');
    return {
      hallPass: {
        hallPass: { ...currentPass(school, pass), status: reportedStatus(pass) },
        manuallyUpdatedAt,
      },
    };
  },

  /** The pass disappears only from the reports, because its student may still be out. */
  archiveHallPass({ ids }, context) {
    const archived = allPasses(school).filter(({ id }) => ids.includes(id));
    const isHidden = archived.some(
      pass => !visiblePerson(school, callerOf(context), pass.recipientPersonView!.personHash),
    );
    if (isHidden) throw new ConnectError('No such pass', Code.NotFound);
    for (const pass of archived) pass.isArchived = true;
    return {};
  },
}));
