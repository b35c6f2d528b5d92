import { Code, ConnectError } from '@connectrpc/connect';
import { isBlank } from '#domain/content/is-blank.ts';
import type { AnnouncementInfo } from '#generated/announcement';
import { Announcement } from '#generated/services/announcement';
import { AUTHORING_ACCESS, authoringCalls } from '../content/authoring-calls.ts';
import { contentKind } from '../content/content-kind.ts';
import { TEXT_LIMITS, allowedHtml, requireLength } from '../content/written-text.ts';
import { platformService } from '../platform-service.ts';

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

export const announcementService = platformService(Announcement, AUTHORING_ACCESS, school =>
  authoringCalls(school, announcementKind, {
    check(actor, announcement, before) {
      const { title, body } = announcement;
      if (isBlank(title)) throw new ConnectError('The headline is missing', Code.InvalidArgument);
      requireLength(title, TEXT_LIMITS.headline);
      requireLength(body, TEXT_LIMITS.body);
      return body === before?.body
        ? announcement
        : { ...announcement, body: allowedHtml(actor, body) };
    },
  }),
);
