import type { PeopleSelectorHandle } from '#app/shared/people-selector';

export const ArchiveSelector = 'Archive' as PeopleSelectorHandle<'Archive', 'add'>;
