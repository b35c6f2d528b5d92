/**
 * Removes accents, straightens apostrophes and converts to lower case, so that "lucia" finds "Lucía",
 * and "O’Brien", as phones type it, "O'Brien".
 */
export const plain = (text: string): string =>
  text.trim().normalize('NFD').replace(/\p{M}/gu, '').replace(/[‘’ʼ]/g, "'").toLowerCase();
