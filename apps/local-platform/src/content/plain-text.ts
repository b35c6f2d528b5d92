const ENTITIES: Readonly<Record<string, string>> = {
  '&amp;': '&',
  '&lt;': '<',
  '&gt;': '>',
  '&quot;': '"',
  '&#39;': "'",
  '&nbsp;': ' ',
};

/** The words of a text with markup, for e-mails and the points history. The result is not safe as HTML. */
export const plainText = (html: string): string =>
  html
    .replace(/<\/p>|<br\s*\/?>/g, '\n')
    .replace(/<[^>]*>/g, '')
    .replace(/&#?\w+;/g, entity => ENTITIES[entity] ?? entity)
    .trim();
