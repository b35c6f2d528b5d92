import {
  LINK_TITLE,
  LINK_TITLE_MAX_LENGTH,
  WEB_ADDRESS,
  WEB_ADDRESS_MAX_LENGTH,
} from '#domain/sorla-directory/web-address.ts';
import { GroupLinkMessages as messages } from '../groups-messages.ts';

/** Converts a text such as "example.org" to a web address. */
export const toWebAddress = (text: string): string =>
  /^https?:\/\//i.test(text.trim()) ? text.trim() : `https://${text.trim()}`;

export function linkErrorOf(text: string): string | undefined {
  if (!text.trim()) return messages.LINK_MISSING;
  if (text.length > WEB_ADDRESS_MAX_LENGTH) return messages.LINK_TOO_LONG;
  return WEB_ADDRESS.test(text.trim()) ? undefined : messages.LINK_INVALID;
}

export function linkTitleErrorOf(text: string): string | undefined {
  if (!text.trim()) return messages.TITLE_MISSING;
  if (text.length > LINK_TITLE_MAX_LENGTH) return messages.TITLE_TOO_LONG;
  return LINK_TITLE.test(text) ? undefined : messages.TITLE_INVALID;
}
