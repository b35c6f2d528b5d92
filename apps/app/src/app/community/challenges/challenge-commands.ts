import type { EditContext } from '#app/community/content/content-kind.ts';

/** The composer's routes name what a challenge is placed in: the Sorla, a group or a program. */
const CONTEXT_SEGMENTS = { sorla: 'm', group: 'g', program: 'p' } as const;

/** Router commands that edit a challenge. */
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
 * Router commands of the add menus: the composer in a group, and for the Sorla the list of the user's
 * challenges, which leads to the composer.
 */
export const challengeNavAdd = (groupHash: string): unknown[] => [
  '/challenge',
  ...(groupHash ? ['g', groupHash, 'create', 'type'] : ['admin', 'summary']),
];
