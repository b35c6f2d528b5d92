/*
 * Serves the reward catalogue and sells from it. The handlers work directly on the school's stored
 * catalogue, so a change is visible to the next call. Saving a reward first settles its ID and
 * unique ID, then checks it, and stores it last, so a refused reward leaves nothing behind. A sale
 * likewise tests all its conditions before it records anything.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { MAX_REWARD_UUID_LENGTH } from '#domain/points/point-amount.ts';
import { PointsRights } from '#domain/points/points-rights.ts';
import { Permission } from '#domain/role/permission.ts';
import { PointsManager } from '#generated/services/points_manager';
import { admit } from '../caller.ts';
import { clock } from '../clock.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { platformService } from '../platform-service.ts';
import { getSetting, sorlaSettings } from '../sorla/sorla-settings.ts';
import { archiveRecords, checkAmount, findPointsOwner, findVisible } from './points-access.ts';
import { redeemablePoints, redemptions } from './redemptions.ts';
import { type Reward, rewardUuid, rewards } from './rewards.ts';

/**
 * The calls open to anyone signed in narrow this down themselves: `getPointRewards` when inactive
 * rewards are wanted, `getRedeemablePoints` by whose balance it is.
 */
const access = {
  getPointRewards: 'signed in',
  getPointReward: PointsRights.REWARDS,
  upsertPointReward: PointsRights.REWARDS,
  deletePointReward: PointsRights.REWARDS,
  getRedeemablePoints: 'signed in',
  redeemPoints: PointsRights.REWARDS,
  archivePointRedemption: [Permission.POINTS_MANAGE],
} as const;

export const rewardCalls = platformService(PointsManager, access, school => {
  const catalogue = rewards(school);
  const all = () => [...catalogue.byId.values()];

  function find(id: number): Reward {
    const reward = catalogue.byId.get(id);
    if (!reward) throw new ConnectError('There is no such reward', Code.NotFound);
    return reward;
  }

  // Leaves out the reward's own ID, so that it can be saved again with its unique ID unchanged.
  const isTaken = (uuid: string, id: number) =>
    all().some(one => one.uuid === uuid && one.id !== id);

  // Begins at the reward's own number and counts up. If another reward already has RW-009, the
  // reward with ID 9 gets RW-010.
  function freeUuid(id: number): string {
    let number = id;
    while (isTaken(rewardUuid(number), id)) number++;
    return rewardUuid(number);
  }

  function check({ id, name, pointCost, imagePath, uuid }: Reward): void {
    checkAmount(pointCost);
    if (!name) throw new ConnectError('A reward needs a name', Code.InvalidArgument);
    if (uuid.length > MAX_REWARD_UUID_LENGTH) {
      throw new ConnectError('The unique ID is too long', Code.InvalidArgument);
    }
    if (isTaken(uuid, id)) {
      throw new ConnectError('Another reward has this unique ID', Code.AlreadyExists);
    }
    if (imagePath) imageInfoOf(school, imagePath);
  }

  return {
    getPointRewards({ active }, context) {
      // Without the `active` filter the answer includes inactive rewards, which takes extra
      // rights.
      if (!active) admit(context, [...PointsRights.REWARDS, Permission.POINTS_VIEW_REPORTS]);
      return { pointRewards: all().filter(reward => reward.active || !active) };
    },

    getPointReward: ({ id }) => ({ pointReward: find(id) }),

    upsertPointReward({ pointReward: sent }) {
      if (!sent) throw new ConnectError('The reward is missing', Code.InvalidArgument);
      // ID 0 means a new reward. Any other ID must exist, so callers can't choose the ID of a new
      // one.
      const stored = sent.id ? find(sent.id) : undefined;
      const id = stored?.id ?? catalogue.lastId + 1;
      // A blank unique ID keeps the stored one, or gets a free one if the reward is new.
      const uuid = sent.uuid.trim() || (stored?.uuid ?? freeUuid(id));
      const pointReward = { ...sent, id, uuid, name: sent.name.trim() };
      check(pointReward);
      // Raised only after the check, so a refused reward uses up no number. It never falls, so the
      // ID of a deleted reward isn't given out again.
      catalogue.lastId = Math.max(id, catalogue.lastId);
      catalogue.byId.set(id, pointReward);
      return { pointReward };
    },

    deletePointReward({ id }) {
      // `find` makes an unknown ID fail instead of passing silently.
      catalogue.byId.delete(find(id).id);
      return {};
    },

    getRedeemablePoints({ personHash }, context) {
      const { hash } = findPointsOwner(school, context, personHash, ...PointsRights.REWARDS);
      return { redeemablePoints: redeemablePoints(school, hash) };
    },

    /** `points` is the price that the buyer saw. If the price has changed, nothing is sold. */
    redeemPoints({ personHash, points, pointRewardIds }, context) {
      const buyer = findVisible(school, context, personHash);
      // Repeated IDs stay as separate units, so [1, 1] is two pencils for 20 points. Unknown IDs
      // vanish here and are noticed below, because the cart is then shorter than the request.
      const cart = pointRewardIds.flatMap(id => catalogue.byId.get(id) ?? []);
      const price = cart.reduce((sum, { pointCost }) => sum + pointCost, 0);
      const success =
        sorlaSettings(school).featureToggle.trackingEnabled &&
        getSetting(school, 'PM_REWARDS_STORE') &&
        !buyer.isArchived &&
        cart.length > 0 &&
        cart.length === pointRewardIds.length &&
        cart.every(({ active }) => active) &&
        price === points &&
        price <= redeemablePoints(school, buyer.hash);
      // One record per unit, each at its own price. Nothing is awaited between the balance check
      // and this, so no other call can spend the same points in between.
      if (success)
        for (const reward of cart) redemptions(school).add(buyer.hash, reward, clock.now());
      return { success };
    },

    // The balance is computed from these records, so taking one away gives the points back.
    archivePointRedemption: ({ ids }, context) =>
      archiveRecords(school, context, redemptions(school).byId, ids),
  };
});
