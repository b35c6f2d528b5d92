/** Removes accents and converts to lower case, so that "lucia" finds "Lucía". */
export const plain = (text: string): string =>
  text.trim().normalize('NFD').replace(/\p{M}/gu, '').toLowerCase();
