import { ScheduledReportType } from '../report/scheduled-report-type.ts';
import { SisType } from '../sis/sis-type.ts';
import type { ValueOf } from '../type/value-of.ts';

/** The ways in which a file leaves the backend. */
export const DeliveryType = { EMAIL: 'email', SFTP: 'sftp' } as const;
export type DeliveryType = ValueOf<typeof DeliveryType>;

/** The systems that read attendance files. Each wants a layout of its own. */
export const SisTemplate = {
  SKYWARD: SisType.SKYWARD,
  AERIES: SisType.AERIES,
  Q: SisType.Q,
  INFINITE_CAMPUS: SisType.INFINITE_CAMPUS,
} as const;
export type SisTemplate = ValueOf<typeof SisTemplate>;

/** The reports that a SIS reads. They alone can be sent in each period. */
export const isTardyReport = (type: string): boolean =>
  type === ScheduledReportType.PBIS_TARDY || type === ScheduledReportType.CHECKIN_TARDY;
