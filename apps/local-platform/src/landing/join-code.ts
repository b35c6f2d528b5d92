import type { School } from '../school.ts';

/** Chosen by the schools themselves. */
const OWN_CODES: Readonly<Record<string, string>> = { 'Harbour International School': 'HARBOUR' };

/** With it people join the school by themselves. Most begin with the letter of their region. */
export const joinCode = ({ name, region }: School): string =>
  OWN_CODES[name] ?? region.country[0]! + name.replace(/[^A-Z]/g, '');
