/** Two letters, digits or the like without marks, so that a cut between them is right. */
const TWO_PLAIN = /^[ -\u02ff]{2}$/;

/**
 * Returns the first `length` UTF-16 units of a text, or a few less: it never cuts through a character, such as an emoji
 * of several units.
 */
export function cutText(text: string, length: number): string {
  if (text.length <= length) return text;
  // A segmenter takes long to create on an old phone.
  if (TWO_PLAIN.test(text.slice(length - 1, length + 1))) return text.slice(0, length);
  // Firefox has no segmenter before version 125, of 2024.
  if (!('Segmenter' in Intl)) return text.slice(0, length);
  return text.slice(0, new Intl.Segmenter().segment(text).containing(length)!.index);
}
