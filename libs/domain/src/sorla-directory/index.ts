export { HealthScoreKey, type HealthQuality } from './health-score.ts';
export { afterAddedBlock } from './sms-quota.ts';
export { SORLA_STATUS_NUMBERS, SORLA_TYPE_NUMBERS } from './sorla-numbers.ts';
export {
  LINK_TITLE,
  LINK_TITLE_MAX_LENGTH,
  WEB_ADDRESS,
  WEB_ADDRESS_MAX_LENGTH,
} from './web-address.ts';
