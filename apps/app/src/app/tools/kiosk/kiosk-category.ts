import type { ValueOf } from '#domain/type/value-of.ts';

export const KIOSK_ROOT = '/kiosk';

/** Each value is also the path of its flow. */
export const KioskCategory = { HALLPASS: 'hall-pass', CHECKIN: 'check-in' } as const;
export type KioskCategory = ValueOf<typeof KioskCategory>;
