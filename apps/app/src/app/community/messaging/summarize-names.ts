import type { Participant } from './conversation-people-service.ts';

const PREVIEW_LIMIT = 2;

/** The first names of a conversation, and a mark such as "+3" for the rest. */
export function summarizeNames(people: readonly Participant[]): { names: string; more: string } {
  const shown = people.slice(0, PREVIEW_LIMIT).map(({ displayName }) => displayName);
  const rest = people.length - shown.length;
  return { names: shown.join(', '), more: rest ? `+${rest}` : '' };
}
