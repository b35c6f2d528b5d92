import { plain } from './plain.ts';

/** Splits "Ana María Reyes" or "Reyes, Ana María". A single word is a last name. */
export function splitName(name: string): { firstName: string; lastName: string } {
  const [last = '', first] = name.split(',').map(part => part.trim());
  if (first) return { firstName: first, lastName: last };
  const words = last.split(/\s+/);
  return { firstName: words.slice(0, -1).join(' '), lastName: words.at(-1) ?? '' };
}

/**
 * Returns the first and the last word of a name, so that lists with and without middle names can be
 * compared.
 */
export function shortName(name: string): string {
  const { firstName, lastName } = splitName(name);
  const words = plain(`${firstName} ${lastName}`).split(/\s+/);
  return `${words[0]} ${words.at(-1)}`.trim();
}
