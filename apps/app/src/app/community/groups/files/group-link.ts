import { GroupLinkMessages as messages } from '../groups-messages.ts';

const MAX_LINK_LENGTH = 255;
const MAX_TITLE_LENGTH = 18;
/** Letters, digits, spaces and hyphens. */
const LINK_TITLE = /^[\p{L}\p{M}\p{N}\s-]+$/u;

/** Completes "example.org" to a web address. */
export const toWebAddress = (text: string): string =>
  /^[a-z][a-z\d+.-]*:\/\//i.test(text.trim()) ? text.trim() : `https://${text.trim()}`;

export function linkErrorOf(text: string): string | undefined {
  if (!text.trim()) return messages.LINK_MISSING;
  if (text.length > MAX_LINK_LENGTH) return messages.LINK_TOO_LONG;
  const address = toWebAddress(text);
  if (!URL.canParse(address)) return messages.LINK_INVALID;
  const { protocol, hostname } = new URL(address);
  const isWebAddress = ['http:', 'https:'].includes(protocol) && /^[^.]+\..+/.test(hostname);
  return isWebAddress ? undefined : messages.LINK_INVALID;
}

export function linkTitleErrorOf(text: string): string | undefined {
  if (!text.trim()) return messages.TITLE_MISSING;
  if (text.length > MAX_TITLE_LENGTH) return messages.TITLE_TOO_LONG;
  return LINK_TITLE.test(text) ? undefined : messages.TITLE_INVALID;
}
