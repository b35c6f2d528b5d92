import { CheckinReasonType } from '#domain/checkin/checkin-rules.ts';
import type { EventInfo } from '#generated/event';
import { saveReason } from '../checkin/reasons.ts';
import { plainText } from '../content/plain-text.ts';
import type { School } from '../school.ts';

/** Updates the check-in reason of an event with its title, points and switches. */
export function saveReasonOf(school: School, info: EventInfo): EventInfo {
  const { id } = saveReason(school, {
    id: info.eventReasonId,
    name: plainText(info.title),
    icon: 'checkin-1',
    active: true,
    checkinReasonType: CheckinReasonType.EVENT,
    pointReward: info.points,
    allowCheckout: true,
    allowMultipleCheckins: !info.singleCheckIn,
    selfCheckIn: info.allowSelfCheckIn,
  });
  return { ...info, eventReasonId: id };
}
