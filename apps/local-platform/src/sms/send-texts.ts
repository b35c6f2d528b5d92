import { type Mail, outbox } from '../outbox.ts';
import { type School, schoolData } from '../school.ts';

/** The number of text messages that a Sorla has sent and may send. A new Sorla has sent none. */
export const smsQuota = schoolData(({ isNew }) => ({
  currentSendCount: isNew ? 0 : 120,
  maxSendCount: 20_000,
}));

export function isQuotaUsedUp(school: School): boolean {
  const { currentSendCount, maxSendCount } = smsQuota(school);
  return currentSendCount >= maxSendCount;
}

/** Sends and counts text messages. The caller has checked the quota, which the last ones may exceed. */
export function sendTexts(school: School, texts: readonly Mail[]): void {
  smsQuota(school).currentSendCount += texts.length;
  outbox(school.region).unshift(...texts);
}
