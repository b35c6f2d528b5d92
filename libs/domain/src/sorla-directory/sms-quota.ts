interface SmsQuota {
  readonly currentSendCount: number;
  readonly maxSendCount: number;
}

/**
 * The quota after a block of messages was added. The count restarts, and unused messages carry
 * over.
 */
export const afterAddedBlock = (quota: SmsQuota, blockSize: number): SmsQuota => ({
  currentSendCount: 0,
  maxSendCount: Math.max(0, quota.maxSendCount - quota.currentSendCount) + blockSize,
});
