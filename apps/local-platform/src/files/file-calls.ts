/*
 * Lists, adds and removes the shared files of a school. The handlers share one stored object and
 * replace its list instead of changing it in place. Each change answers with the full list, so a
 * caller needn't fetch it again.
 */
import { Permission } from '#domain/role/permission.ts';
import { SorlaManager } from '#generated/services/sorla_manager';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import { schoolData } from '../school.ts';
import { seedFiles } from './seed-files.ts';
import { type SharedFile, fileDetails, newSharedFiles } from './shared-file.ts';

const access = {
  getFiles: 'signed in',
  addFiles: [Permission.SORLA_FILE_CREATE],
  removeFile: [Permission.SORLA_FILE_CREATE],
} as const;

/** The files, the newest first. */
const sorlaFiles = schoolData((school): { files: readonly SharedFile[] } => ({
  files: seedFiles(school),
}));

/** The calls for the files and links of a Sorla. */
export const fileCalls = platformService(SorlaManager, access, school => {
  const stored = sorlaFiles(school);
  const getFiles = () => ({ file: stored.files.map(file => fileDetails(school, file)) });
  return {
    getFiles,

    addFiles({ file }, context) {
      // New files go in front to keep the newest first. If one is invalid, newSharedFiles throws
      // before the list changes.
      stored.files = [...newSharedFiles(school, callerOf(context), file), ...stored.files];
      return getFiles();
    },

    removeFile({ fileHash }) {
      // An unknown hash leaves the list as it was.
      stored.files = stored.files.filter(({ hash }) => hash !== fileHash);
      return getFiles();
    },
  };
});
