import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { PbisManager } from '#generated/services/pbis_manager';
import type { PointsManager } from '#generated/services/points_manager';
import { newRecordIn } from './find-new-record.ts';
import { isSameText } from './is-same-text.ts';
import { type Search, finders } from './search.ts';

export const savedBehaviors = finders<typeof PbisManager>({
  async createBehavior({ typeId, recipientIds, message }, { client, caller, isNew }) {
    // The call saves the behavior for all recipients or for none, so checking one of them is
    // enough.
    const [personHash = ''] = recipientIds;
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

  async createConsequences({ consequences }, { client, caller, isNew }) {
    const { type, notes, issuedTo } = consequences!;
    const given = await Promise.all(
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
    const consequence = given.flat();
    return consequence.length ? { consequence } : undefined;
  },

  updateType: newRecordIn('getTypes'),
  updateConsequenceType: newRecordIn('getConsequenceTypes'),
});

export const savedPoints = finders<typeof PointsManager>({
  addPoints: ({ personHash, pointValue, reason }, search) =>
    findPoints(search, personHash[0], pointValue, reason),
  removePoints: ({ personHash, pointValue, reason }, search) =>
    findPoints(search, personHash[0], -pointValue, reason),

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

async function findPoints(
  { client, caller, isNew }: Search<typeof PointsManager>,
  personHash: string | undefined,
  points: number,
  reason: string,
) {
  // No list shows the points that a team was given.
  if (!personHash) return undefined;
  const { history } = await client.getProfilePointsHistory({ personHash, limit: 20 });
  const isSaved = history.some(
    one =>
      one.points === points &&
      one.issuedBy?.personHash === caller &&
      isSameText(one.reason, reason) &&
      isNew(fromDateTime(one.date!)),
  );
  return isSaved ? {} : undefined;
}
