const ENTITIES: Readonly<Record<string, string>> = {
  '&amp;': '&',
  '&lt;': '<',
  '&gt;': '>',
  '&quot;': '"',
  '&#39;': "'",
  '&nbsp;': ' ',
};

/**
 * Removes the markup from a text, for e-mails and the points history. The result isn't safe as
 * HTML.
 */
export const plainText = (html: string): string =>
  html
    .replace(/<\/p>|<br\s*\/?>/g, '\n')
    .replace(/<[^>]*>/g, '')
    .replace(/&#?\w+;/g, entity => ENTITIES[entity] ?? entity)
    .trim();
