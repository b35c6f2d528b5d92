/** Whether a word only stands behind a name, as in "John Smith, Jr." */
export const isNameSuffix = (word: string): boolean => /^(jr|sr|ii|iii|iv)\.?$/i.test(word);

/** Splits "Ana María Reyes" or "Reyes, Ana María". A single word is a last name. */
export function splitName(name: string): { firstName: string; lastName: string } {
  const [start = '', ...others] = name.split(',').map(part => part.trim());
  const firstName = others.find(part => part && !isNameSuffix(part));
  if (firstName) return { firstName, lastName: start };
  const words = [start, ...others].join(' ').trim().split(/\s+/);
  const lastAt = words.findLastIndex(word => !isNameSuffix(word));
  return { firstName: words.slice(0, lastAt).join(' '), lastName: words.slice(lastAt).join(' ') };
}
