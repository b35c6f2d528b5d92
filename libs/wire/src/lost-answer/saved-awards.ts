import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import { PointsHistoryType } from '#domain/points/points-history-type.ts';
import type { AddPointsRequest } from '#generated/points';
import type { CheckinManager } from '#generated/services/checkin_manager';
import type { PbisManager } from '#generated/services/pbis_manager';
import type { PointsManager } from '#generated/services/points_manager';
import { newRecordIn } from './find-new-record.ts';
import { isSameText } from './is-same-text.ts';
import { type Search, finders } from './search.ts';

/** An equal record counts only for recipients to whom the page has not just given the same. */
const without = (recipients: readonly string[], given: readonly string[]) =>
  recipients.filter(one => !given.includes(one));

export const savedBehaviors = finders<typeof PbisManager>({
  async createBehavior({ typeId, recipientIds, message }, { client, caller, isNew }, others) {
    const equal = others.filter(one => one.typeId === typeId && one.message === message);
    const given = equal.flatMap(one => one.recipientIds);
    // The call saves the behavior for all recipients or for none, so checking one of them is
    // enough.
    const [personHash] = without(recipientIds, given);
    if (!personHash) return undefined;
    const { item } = await client.getStudentToolsBehaviors({ personHash });
    const isSaved = item.some(
      ({ item: { case: kind, value } }) =>
        kind === 'behavior' &&
        value.pbisTypeId === typeId &&
        value.message === message &&
        value.creator?.personHash === caller &&
        isNew(fromDateTime(value.createdAt!)),
    );
    return isSaved ? {} : undefined;
  },

  async createConsequences({ consequences }, { client, caller, isNew }, others) {
    const { type, notes, issuedTo } = consequences!;
    const equal = others.flatMap(({ consequences: one }) =>
      one?.type === type && one.notes === notes ? one.issuedTo : [],
    );
    if (!without(issuedTo, equal).length) return undefined;
    const records = await Promise.all(
      issuedTo.map(async personHash => {
        const { item } = await client.getStudentToolsBehaviors({ personHash });
        return item.flatMap(({ item: { case: kind, value } }) =>
          kind === 'consequence' &&
          value.typeId === type &&
          value.notes === notes &&
          value.issuedByPerson?.personHash === caller &&
          isNew(fromDateTime(value.issuedAt!))
            ? value
            : [],
        );
      }),
    );
    return records.every(({ length }) => length) ? { consequence: records.flat() } : undefined;
  },

  updateType: newRecordIn('getTypes'),
  updateConsequenceType: newRecordIn('getConsequenceTypes'),
});

export const savedCheckins = finders<typeof CheckinManager>({
  /** People can't read their check-ins, but the points that they got for them. */
  async selfCheckIn({ checkinReasonId }, { client, use, caller, isNew }, others) {
    if (others.some(one => one.checkinReasonId === checkinReasonId)) return undefined;
    const { checkinReason } = await client.getSorlaCheckinReason({ id: checkinReasonId });
    const { PointsManager } = await import('#generated/services/points_manager');
    const { history } = await use(PointsManager).getProfilePointsHistory({
      personHash: caller,
      limit: 20,
    });
    const isSaved = history.some(
      ({ type, reason, issuedBy, date }) =>
        type === PointsHistoryType.CHECKIN &&
        isSameText(reason, checkinReason!.name) &&
        issuedBy?.personHash === caller &&
        isNew(fromDateTime(date!)),
    );
    return isSaved ? {} : undefined;
  },

  upsertCheckinReason: newRecordIn('getSorlaCheckinReasons'),
});

export const savedPoints = finders<typeof PointsManager>({
  addPoints: (request, search, others) => findPoints(request, search, others),
  removePoints: (request, search, others) => findPoints(request, search, others, -1),

  /** The purchase was saved if the balance has gone down by exactly the price. */
  async redeemPoints({ personHash, points }, { client, lastRead }) {
    const before = lastRead('getRedeemablePoints');
    const asked = before?.request as { personHash?: string } | undefined;
    if (!before || asked?.personHash !== personHash || !points) return undefined;
    const { redeemablePoints: balance } = before.answer as { redeemablePoints: number };
    const { redeemablePoints } = await client.getRedeemablePoints({ personHash });
    return redeemablePoints === balance - points ? { success: true } : undefined;
  },

  upsertPointReward: newRecordIn('getPointRewards'),
});

type PointsRequest = Pick<AddPointsRequest, 'personHash' | 'pointValue' | 'reason'>;

async function findPoints(
  { personHash: recipients, pointValue, reason }: PointsRequest,
  { client, caller, isNew }: Search<typeof PointsManager>,
  others: readonly PointsRequest[],
  sign = 1,
) {
  const equal = others.filter(one => one.pointValue === pointValue && one.reason === reason);
  const given = equal.flatMap(one => one.personHash);
  // Empty for teams, because no list shows the points that they were given.
  const [personHash] = without(recipients, given);
  if (!personHash) return undefined;
  const { history } = await client.getProfilePointsHistory({ personHash, limit: 20 });
  const isSaved = history.some(
    one =>
      one.points === sign * pointValue &&
      one.issuedBy?.personHash === caller &&
      isSameText(one.reason, reason) &&
      isNew(fromDateTime(one.date!)),
  );
  return isSaved ? {} : undefined;
}
