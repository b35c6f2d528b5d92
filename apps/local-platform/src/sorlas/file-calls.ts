import { randomUUID } from 'node:crypto';
import { extname } from 'node:path';
import { create } from '@bufbuild/protobuf';
import type { ServiceImpl } from '@connectrpc/connect';
import { Permission } from '#domain/role';
import { type FileDetails, FileDetailsSchema } from '#generated/group_manager';
import type { SorlaManager } from '#generated/services/sorla_manager';
import { type School, schoolData } from '../school.ts';

export const fileAccess = {
  getFiles: 'signed in',
  addFiles: [Permission.SORLA_FILE_CREATE],
  removeFile: [Permission.SORLA_MANAGE],
} as const;

type FileCalls = Pick<ServiceImpl<typeof SorlaManager>, keyof typeof fileAccess>;

const sorlaFiles = schoolData(() => new Map<string, FileDetails>());

/** What the SorlaManager answers about the files and links that a Sorla offers to its members. */
export function fileCalls(school: School): FileCalls {
  const files = sorlaFiles(school);
  const getFiles = () => ({ file: [...files.values()] });
  return {
    getFiles,

    addFiles({ file: assets }) {
      for (const { assetPath: filePath, url, name } of assets) {
        const hash = randomUUID();
        const fileExtension = extname(filePath).slice(1);
        files.set(hash, create(FileDetailsSchema, { hash, name, fileExtension, filePath, url }));
      }
      return getFiles();
    },

    removeFile({ fileHash }) {
      files.delete(fileHash);
      return getFiles();
    },
  };
}
