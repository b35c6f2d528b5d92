import { CheckinManager } from '#generated/services/checkin_manager';
import { platformService } from '../platform-service.ts';

const REASONS = ['Late arrival', 'Library', 'Study hall'].map((name, index) => ({
  id: index + 1,
  name,
  active: true,
}));

const access = { getSorlaCheckinReasons: 'signed in' } as const;

export const checkinManager = platformService(CheckinManager, access, () => ({
  getSorlaCheckinReasons: () => ({ checkinReasons: REASONS }),
}));
