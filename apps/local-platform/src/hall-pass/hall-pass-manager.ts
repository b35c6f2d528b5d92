import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { fromDateTime, toDateTime } from '#domain/date';
import { HallPassErrorType } from '#domain/hall-pass';
import { Permission } from '#domain/role';
import { HallPassSchema } from '#generated/hall_pass';
import { HallPassManager } from '#generated/services/hall_pass_manager';
import { admit, callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { liveList } from '../lists/live-list.ts';
import { platformService } from '../platform-service.ts';
import type { Person } from '../school.ts';
import { currentClass } from '../schedules/sections.ts';
import { hallPasses } from './hall-passes.ts';
import { personView } from '../people/person-view.ts';

const MINUTE = 60_000;
/** A pass runs until somebody ends it, but no longer than this. */
const SCHOOL_DAY = 480 * MINUTE;

const access = {
  streamSorlaHallPasses: [Permission.HALL_PASS_MANAGE],
  streamSorlaHallPassesControl: [Permission.HALL_PASS_MANAGE],
  getSorlaHallPassTypes: 'signed in',
  createHallPass: [Permission.HALL_PASS_CREATE],
  expireHallPass: [Permission.HALL_PASS_MANAGE],
} as const;

export const hallPassManager = platformService(HallPassManager, access, school => {
  const { types, passes } = hallPasses(school);
  let lastPassId = passes.at(-1)?.id ?? 0;

  const isOut = ({ hash }: Person) =>
    passes.some(
      ({ endedTime, recipientPersonView }) =>
        recipientPersonView?.personHash === hash &&
        fromDateTime(endedTime!).getTime() > clock.now().getTime(),
    );

  const list = liveList(school, {
    find: () =>
      passes.map(hallPass => {
        const recipient = school.people.get(hallPass.recipientPersonView!.personHash);
        return {
          hallPass,
          hallPassType: types.find(({ id }) => id === hallPass.typeId)!,
          recipientStudentId: recipient?.studentId ?? '',
          recipientStudentIdFilename: recipient?.photoFilename ?? '',
        };
      }),
    idOf: ({ hallPass }) => String(hallPass.id),
    rules: {
      query: ({ hallPass }, text) =>
        hallPass
          .recipientPersonView!.displayName.toLowerCase()
          .includes(String(text).toLowerCase()),
      show_mine: ({ hallPass }, isWanted, caller) =>
        !isWanted || hallPass.authorPersonView?.personHash === caller.hash,
    },
  });

  return {
    streamSorlaHallPasses: list.stream,
    streamSorlaHallPassesControl: list.control,

    getSorlaHallPassTypes: ({ getActiveOnly }) => ({
      hallPassType: types.filter(({ active }) => active || !getActiveOnly),
    }),

    createHallPass({ hallPassTypeId, hallPassDuration, note, personHashIssuedTo }, context) {
      const author = callerOf(context);
      // Students create passes only for themselves.
      if (personHashIssuedTo.some(hash => hash !== author.hash))
        admit(context, [Permission.HALL_PASS_MANAGE]);
      const now = clock.now().getTime();
      const recipients = personHashIssuedTo.flatMap(hash => school.people.get(hash) ?? []);
      const refused = recipients.filter(isOut);

      const created = recipients
        .filter(recipient => !refused.includes(recipient))
        .map(recipient =>
          create(HallPassSchema, {
            id: ++lastPassId,
            typeId: hallPassTypeId,
            recipientPersonView: personView(recipient),
            authorPersonView: personView(author),
            startDateTime: toDateTime(new Date(now)),
            expiredDateTime: toDateTime(new Date(now + hallPassDuration * MINUTE)),
            endedTime: toDateTime(new Date(now + SCHOOL_DAY)),
            approvalDate: toDateTime(new Date(now)),
            note,
            currentClass: currentClass(school, recipient.hash),
          }),
        );
      passes.push(...created);
      return {
        hallPassIds: created.map(({ id }) => id),
        errors: refused.map(person => ({
          errorCode: HallPassErrorType.HALL_PASS_ACTIVE,
          personHash: person.hash,
          name: personView(person).displayName,
        })),
      };
    },

    expireHallPass({ hallPassId, expiredDateTime }, context) {
      const at = passes.findIndex(({ id }) => id === hallPassId);
      const pass = passes[at];
      if (!pass || !expiredDateTime) throw new ConnectError('No such pass', Code.NotFound);
      const endedByPersonView = personView(callerOf(context));
      passes[at] = { ...pass, endedTime: expiredDateTime, endedByPersonView };
      return {};
    },
  };
});
