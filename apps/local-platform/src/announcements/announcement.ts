import type { AnnouncementInfo } from '#generated/announcement';
import { contentKind } from '../content/content-kind.ts';

export const announcementKind = contentKind<AnnouncementInfo>({
  typeString: 'announcement',
  text: ({ title, body }) => `${title}\n${body}`,
  shortView: ({ title, body }, facts) => ({
    case: 'shortAnnoucementCard',
    value: { ...facts, title, body },
  }),
  longView: ({ title, body }, facts) => ({
    case: 'longAnnouncementCard',
    value: { ...facts, title, body },
  }),
});
