import { correctedTime } from '#domain/date/corrected-time.ts';
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { isPassRunning, passStatusOf } from '#domain/hall-pass/hall-pass-status.ts';
import type { HallPass } from '#generated/hall_pass';
import type { HallPassManager } from '#generated/services/hall_pass_manager';
import type { GrpcClient } from '../client/grpc-client.ts';
import { newRecordIn } from './find-new-record.ts';
import { finders } from './search.ts';

/** Without these flags, a backend may return no passes. */
const ALL_PASSES = {
  limit: 1000,
  includeActive: true,
  includePending: true,
  includeOverdue: true,
  includeScheduled: true,
  includeEnded: true,
  includeDenied: true,
};

export const savedPasses = finders<typeof HallPassManager>({
  async createHallPass(request, { client, isNew }) {
    const { hallPassTypeId, personHashIssuedTo, note, startDateTime } = request;
    const wantedStart = startDateTime && fromDateTime(startDateTime).getTime();
    const { items } = await client.getHallPasses({ ...ALL_PASSES, showCreated: true });
    const hallPasses = items.flatMap(({ item }) => {
      const pass = item?.hallPass;
      if (!pass || pass.typeId !== hallPassTypeId || pass.note !== note) return [];
      const start = fromDateTime(pass.startDateTime!);
      const isMeant = personHashIssuedTo.includes(pass.recipientPersonView?.personHash ?? '');
      return isMeant && (isNew(start) || start.getTime() === wantedStart) ? item : [];
    });
    // The refusals for the other students can't be looked up.
    if (hallPasses.length < personHashIssuedTo.length) return undefined;
    return { hallPasses, hallPassIds: hallPasses.map(({ hallPass }) => hallPass!.id) };
  },

  // A pass that is no longer listed is over. A running one already has the time at which it will
  // end by itself.
  expireHallPass: ({ hallPassId }, { client }) =>
    findChange(
      client,
      hallPassId,
      pass => !pass || !isPassRunning(passStatusOf(pass, correctedTime())),
    ),
  cancelHallPass: ({ hallPassId }, { client }) =>
    findChange(client, hallPassId, pass => !pass || !!pass.deniedTime),
  approveHallPass: ({ hallPassId }, { client }) =>
    findChange(client, hallPassId, pass => !!pass?.approvalDate),
  startHallPass: ({ hallPassId }, { client, isNew }) =>
    findChange(client, hallPassId, pass => !!pass && isNew(fromDateTime(pass.startDateTime!))),

  updateHallPassType: newRecordIn('getSorlaHallPassTypes'),
  updateHallPassBlackOutWindow: newRecordIn('getHallPassBlackOutWindows'),
});

async function findChange(
  client: GrpcClient<typeof HallPassManager>,
  hallPassId: number,
  isChanged: (pass: HallPass | undefined) => boolean,
) {
  const { items } = await client.getHallPasses(ALL_PASSES);
  const pass = items.find(({ item }) => item?.hallPass?.id === hallPassId)?.item?.hallPass;
  return isChanged(pass) ? {} : undefined;
}
