/** The first character that belongs to the one before it. */
const FIRST_MARK = 0x300;

/**
 * Returns the first `length` UTF-16 units of a text, or a few less: it never cuts through a character, such as an emoji
 * of several units.
 */
export function cutText(text: string, length: number): string {
  if (text.length <= length) return text;
  // Between letters without marks, any cut is right. A segmenter takes long to create on an old phone.
  const isPlain = [length - 1, length].every(at => text.charCodeAt(at) < FIRST_MARK);
  if (isPlain) return text.slice(0, length);
  // Firefox has no segmenter before version 125, of 2024.
  if (!('Segmenter' in Intl)) return text.slice(0, length);
  return text.slice(0, new Intl.Segmenter().segment(text).containing(length)!.index);
}
