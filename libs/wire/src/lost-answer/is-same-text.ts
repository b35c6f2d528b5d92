/** Compares only letters and digits, since the backend may have escaped or cleaned up the text. */
export const isSameText = (a: string, b: string): boolean => lettersOf(a) === lettersOf(b);

const lettersOf = (text: string) => text.replace(/&#?\w+;|[^\p{L}\p{N}]/gu, '');
