import { CONTEXT_SEGMENTS, type EditContext } from '#app/community/content/content-kind.ts';

/** Returns the router commands for editing a challenge. */
export function challengeNavEdit(contentHash: string, context?: EditContext): unknown[] {
  const { type = 'sorla' } = context ?? {};
  const owner =
    context?.type === 'group'
      ? [context.ownerGroupHash]
      : type === 'program'
        ? [context!.hash]
        : [];
  return ['/challenge', CONTEXT_SEGMENTS[type], ...owner, 'edit', contentHash];
}

/**
 * Returns the router commands for the add menus. In a group they open the composer, and in the
 * Sorla the list of the user's challenges, which has a button for the composer.
 */
export const challengeNavAdd = (groupHash: string): unknown[] => [
  '/challenge',
  ...(groupHash ? ['g', groupHash, 'create', 'type'] : ['admin', 'summary']),
];
