import {
  HallPassStatus,
  type PassStatusDetails,
  passStatusOf,
} from '#domain/hall-pass/hall-pass-status.ts';
import type { HallPass, HallPassWithType } from '#generated/hall_pass';
import type { PersonViewMinimal } from '#generated/person';

export const HALL_PASS_STATUS_COLOR = {
  [HallPassStatus.PENDING_APPROVAL]: 'yellow',
  [HallPassStatus.OVERDUE]: 'red',
  [HallPassStatus.ACTIVE]: 'green',
  [HallPassStatus.SCHEDULED]: 'blue',
  [HallPassStatus.ENDED]: 'grey',
  [HallPassStatus.DENIED]: 'grey',
} as const;

type Recipient = Pick<PersonViewMinimal, 'personHash' | 'displayName' | 'profileImageUrl'>;

/** Stands for a recipient that the backend left out. */
const NOBODY: Recipient = { personHash: '', displayName: '', profileImageUrl: '' };

/** A pass with its current state. */
export interface HallPassDashboardItem extends Omit<HallPass, 'status' | 'recipientPersonView'> {
  readonly recipientPersonView: Recipient;
  readonly recipientStudentId: string;
  readonly recipientStudentIdFilename: string;
  readonly status: PassStatusDetails;
}

export function mapHallPassToDashboardItem(
  { hallPass, recipientStudentId, recipientStudentIdFilename }: HallPassWithType,
  now: Date,
): HallPassDashboardItem {
  const status = passStatusOf(hallPass!, now);
  const { recipientPersonView = NOBODY } = hallPass!;
  return {
    ...hallPass!,
    recipientPersonView,
    recipientStudentId,
    recipientStudentIdFilename,
    status,
  };
}

/** A request can be approved by the person who was asked, and by hall pass administrators. */
export const hpmCanApprove = (pass: HallPassDashboardItem, viewerHash: string, isAdmin: boolean) =>
  pass.status.state === HallPassStatus.PENDING_APPROVAL &&
  (isAdmin || pass.authorPersonView?.personHash === viewerHash);
