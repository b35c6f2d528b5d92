/*
 * Lists, adds and removes the files and links of a school, which are kept in a map by hash. Adding
 * and removing both answer with the complete list, in the order in which the entries were added.
 */
import { randomUUID } from 'node:crypto';
import { extname } from 'node:path';
import { create } from '@bufbuild/protobuf';
import { Permission } from '#domain/role';
import { type FileDetails, FileDetailsSchema } from '#generated/group_manager';
import { SorlaManager } from '#generated/services/sorla_manager';
import { platformService } from '../platform-service.ts';
import { schoolData } from '../school.ts';

const access = {
  getFiles: 'signed in',
  addFiles: [Permission.SORLA_FILE_CREATE],
  removeFile: [Permission.SORLA_MANAGE],
} as const;

const sorlaFiles = schoolData(() => new Map<string, FileDetails>());

/** The files and links that a Sorla offers to its members. */
export const fileCalls = platformService(SorlaManager, access, school => {
  const files = sorlaFiles(school);
  const getFiles = () => ({ file: [...files.values()] });
  return {
    getFiles,

    addFiles({ file: assets }) {
      for (const { assetPath: filePath, url, name } of assets) {
        // The key is new for each entry, so adding the same asset twice gives two entries.
        const hash = randomUUID();
        // Drops the dot: "plan.pdf" gives "pdf". A path without an extension, such as an empty
        // one, gives an empty string.
        const fileExtension = extname(filePath).slice(1);
        files.set(hash, create(FileDetailsSchema, { hash, name, fileExtension, filePath, url }));
      }
      return getFiles();
    },

    removeFile({ fileHash }) {
      // Removing an unknown hash changes nothing and isn't an error.
      files.delete(fileHash);
      return getFiles();
    },
  };
});
