/** Compares letters and digits only: the backend may have escaped or tidied what was sent. */
export const isSameText = (a: string, b: string): boolean => lettersOf(a) === lettersOf(b);

const lettersOf = (text: string) => text.replace(/&#?\w+;|[^\p{L}\p{N}]/gu, '');
