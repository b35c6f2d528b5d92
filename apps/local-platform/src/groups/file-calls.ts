import { randomUUID } from 'node:crypto';
import { extname } from 'node:path';
import { Code, ConnectError } from '@connectrpc/connect';
import type { NewFileAsset } from '#generated/group_manager';
import { SorlaGroup } from '#generated/services/sorla_group';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { assets } from '../file-upload/assets.ts';
import { personView } from '../people/person-view.ts';
import { platformService } from '../platform-service.ts';
import { actorOf } from '../roles/actor-of.ts';
import { requireGroup } from './groups.ts';
import type { SchoolGroup } from './school-group.ts';

const access = {
  getFiles: 'signed in',
  addFileAssets: 'signed in',
  removeFileAsset: 'signed in',
} as const;

export const groupFileCalls = platformService(SorlaGroup, access, school => {
  const filesView = ({ hash, files }: SchoolGroup) => ({
    files: {
      hash,
      files: files.map(({ assetPath, addedAt, authorHash, ...file }) => {
        const author = school.people.get(authorHash);
        return {
          ...file,
          filePath: assetPath,
          fileExtension: extname(assetPath).slice(1),
          timestamp: BigInt(addedAt.getTime()),
          ...(author && { authorPersonView: { ...personView(author), studentId: '' } }),
        };
      }),
    },
  });

  const isValid = ({ assetPath, url }: NewFileAsset) =>
    url ? /^https?:\/\//i.test(url) && !assetPath : assets(school).has(assetPath);

  return {
    getFiles: ({ sorlaGroupHash }, context) =>
      filesView(requireGroup(actorOf(school, callerOf(context)), sorlaGroupHash, 'seeContent')),

    addFileAssets({ sorlaGroupHash, asset }, context) {
      const caller = callerOf(context);
      const group = requireGroup(actorOf(school, caller), sorlaGroupHash, 'manageFiles');
      if (!asset.every(isValid)) {
        throw new ConnectError('A file must be an upload or a web link', Code.InvalidArgument);
      }
      const added = asset.map(({ assetPath, url, name }) => ({
        hash: randomUUID(),
        name: name || url,
        assetPath,
        url,
        addedAt: clock.now(),
        authorHash: caller.hash,
      }));
      group.files = [...added, ...group.files];
      return filesView(group);
    },

    removeFileAsset({ sorlaGroupHash, fileHash }, context) {
      const group = requireGroup(actorOf(school, callerOf(context)), sorlaGroupHash, 'manageFiles');
      group.files = group.files.filter(({ hash }) => hash !== fileHash);
      return filesView(group);
    },
  };
});
