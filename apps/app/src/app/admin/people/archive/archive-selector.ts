/*
 * A plain string at runtime; its type names the page add.
 */
import type { PeopleSelectorHandle } from '#app/shared/people-selector/people-selector-handle.ts';

export const ArchiveSelector = 'Archive' as PeopleSelectorHandle<'Archive', 'add'>;
