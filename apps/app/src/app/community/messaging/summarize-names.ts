import type { Participant } from './conversation-people-service.ts';

const PREVIEW_LIMIT = 2;

/** Returns the first names in a conversation, and a mark such as "+3" for the others. */
export function summarizeNames(people: readonly Participant[]): { names: string; more: string } {
  const shown = people.slice(0, PREVIEW_LIMIT).map(({ displayName }) => displayName);
  const rest = people.length - shown.length;
  return { names: shown.join(', '), more: rest ? `+${rest}` : '' };
}
