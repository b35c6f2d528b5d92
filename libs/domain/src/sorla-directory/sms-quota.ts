interface SmsQuota {
  readonly currentSendCount: number;
  readonly maxSendCount: number;
}

/** A block restarts the count. The messages that were not yet sent carry over. */
export const afterAddedBlock = (quota: SmsQuota, blockSize: number): SmsQuota => ({
  currentSendCount: 0,
  maxSendCount: Math.max(0, quota.maxSendCount - quota.currentSendCount) + blockSize,
});
