import type { StoredFile } from '../hosted/file-folder.ts';
import { schoolData } from '../school.ts';

/** What people have uploaded, by its ID. That is its path at the host of the assets, and can't be guessed. */
export const assets = schoolData(() => new Map<string, StoredFile & { ownerHash?: string }>());
