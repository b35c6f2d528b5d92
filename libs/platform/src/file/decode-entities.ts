/**
 * Turns the entities of letters in HTML into characters in three passes: numeric codes, letters
 * with an accent, then a few special letters.
 */
const MARKS = new Map([
  ['grave', '\u0300'],
  ['acute', '\u0301'],
  ['circ', '\u0302'],
  ['tilde', '\u0303'],
  ['uml', '\u0308'],
  ['ring', '\u030a'],
  ['caron', '\u030c'],
  ['cedil', '\u0327'],
]);
const LETTER = new RegExp(`&([a-z])(${[...MARKS.keys()].join('|')});`, 'gi');
const WITHOUT_MARK = new Map([
  ['&szlig;', 'ß'],
  ['&aelig;', 'æ'],
  ['&AElig;', 'Æ'],
  ['&oslash;', 'ø'],
  ['&Oslash;', 'Ø'],
]);
/** These would change the markup, so they stay entities. */
const MARKUP = new Map([
  ['<', '&lt;'],
  ['>', '&gt;'],
  ['&', '&amp;'],
]);

/** Decodes the entities of letters in HTML, such as "&#237;" and "&iacute;". */
export const decodeEntities = (html: string): string =>
  html
    .replace(/&#(?:x([\da-f]{1,6})|(\d{1,7}));/gi, (entity, hex?: string, decimal?: string) => {
      const code = hex ? parseInt(hex, 16) : Number(decimal);
      // String.fromCodePoint throws above 0x10ffff, so such an entity stays as written.
      const character = code <= 0x10ffff ? String.fromCodePoint(code) : entity;
      // "&#38;amp;" becomes "&amp;amp;", which an HTML reader shows as "&amp;". A bare "&" here
      // would be decoded twice.
      return MARKUP.get(character) ?? character;
    })
    .replace(LETTER, (_, letter: string, mark: string) =>
      `${letter}${MARKS.get(mark.toLowerCase())}`.normalize('NFC'),
    )
    .replace(/&\w+;/g, entity => WITHOUT_MARK.get(entity) ?? entity);
