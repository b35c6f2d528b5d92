import { SorlaGroup } from '#generated/services/sorla_group';
import { callerOf } from '../caller.ts';
import { fileDetails, newSharedFiles } from '../files/shared-file.ts';
import { platformService } from '../platform-service.ts';
import { actorOf } from '../roles/actor-of.ts';
import { requireGroup } from './group-access.ts';
import type { SchoolGroup } from './school-group.ts';

const access = {
  getFiles: 'signed in',
  addFileAssets: 'signed in',
  removeFileAsset: 'signed in',
} as const;

export const groupFileCalls = platformService(SorlaGroup, access, school => {
  const filesView = ({ hash, files }: SchoolGroup) => ({
    files: { hash, files: files.map(file => fileDetails(school, file)) },
  });

  return {
    getFiles: ({ sorlaGroupHash }, context) =>
      filesView(requireGroup(actorOf(school, callerOf(context)), sorlaGroupHash, 'seeContent')),

    addFileAssets({ sorlaGroupHash, asset }, context) {
      const caller = callerOf(context);
      const group = requireGroup(actorOf(school, caller), sorlaGroupHash, 'manageFiles');
      group.files = [...newSharedFiles(school, caller, asset), ...group.files];
      return filesView(group);
    },

    removeFileAsset({ sorlaGroupHash, fileHash }, context) {
      const group = requireGroup(actorOf(school, callerOf(context)), sorlaGroupHash, 'manageFiles');
      group.files = group.files.filter(({ hash }) => hash !== fileHash);
      return filesView(group);
    },
  };
});
