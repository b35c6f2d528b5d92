import type { StoredFile } from '../hosted/file-folder.ts';
import { schoolData } from '../school.ts';

/** The uploaded files by ID. The ID is also the path at the asset host, and can't be guessed. */
export const assets = schoolData(() => new Map<string, StoredFile & { ownerHash?: string }>());
