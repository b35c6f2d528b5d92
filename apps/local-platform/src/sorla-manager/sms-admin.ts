/*
 * Lets super administrators read and raise or lower the number of texts that a Sorla of their
 * region may send. Each call first finds the quota by the Sorla's hash, so an unknown hash fails
 * with NotFound before the number is looked at. Changes are merged into the quota object, which is
 * also the answer.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { Permission } from '#domain/role/permission.ts';
import { afterAddedBlock } from '#domain/sorla-directory/sms-quota.ts';
import { SmsAdmin } from '#generated/services/sms_admin';
import { platformService } from '../platform-service.ts';
import { smsQuota } from '../sms/send-texts.ts';
import { findSorla } from '../sorla/sorla-record.ts';

const superAdmins = [Permission.SUPERADMIN] as const;
const access = {
  getDetails: superAdmins,
  setMaxSendCount: superAdmins,
  addMessageBlock: superAdmins,
};

export const smsAdmin = platformService(SmsAdmin, access, ({ region }) => {
  const quotaOf = (hash: string) => smsQuota(findSorla(region, hash));
  return {
    getDetails: ({ sorlaHash }) => quotaOf(sorlaHash),

    setMaxSendCount: ({ sorlaHash, newMaxSendCount }) =>
      Object.assign(quotaOf(sorlaHash), { maxSendCount: checked(newMaxSendCount) }),

    addMessageBlock({ sorlaHash, blockSize }) {
      const quota = quotaOf(sorlaHash);
      // The new number is checked before anything is merged, so a negative block size leaves the
      // quota as it was.
      return Object.assign(quota, afterAddedBlock(quota, checked(blockSize)));
    },
  };
});

/**
 * Zero is accepted. NaN is refused like a negative number, because it fails the comparison.
 */
function checked(count: number): number {
  if (count >= 0) return count;
  throw new ConnectError('The number must not be negative', Code.InvalidArgument);
}
