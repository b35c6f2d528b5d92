import type { HallPass } from '#generated/hall_pass';

type Approval = Pick<HallPass, 'approvalDate' | 'approvedByPersonView' | 'authorPersonView'>;

/** Who approved the pass. A pass that needed no approval counts as approved by whoever issued it. */
export const approverOf = ({ approvalDate, approvedByPersonView, authorPersonView }: Approval) =>
  approvalDate && (approvedByPersonView ?? authorPersonView);
