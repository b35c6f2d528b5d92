import { randomUUID } from 'node:crypto';
import { Code, ConnectError } from '@connectrpc/connect';
import { FILE_NAME, FILE_NAME_MAX_LENGTH } from '#domain/file/file-name.ts';
import { fileExtensionOf } from '#domain/file/file-extension-of.ts';
import type { NewFileAsset } from '#generated/group_manager';
import { clock } from '../clock.ts';
import { assets } from '../file-upload/assets.ts';
import { publicPersonView } from '../people/person-view.ts';
import type { Person, School } from '../school.ts';

/** An uploaded file or a web link that belongs to a Sorla or a group. */
export interface SharedFile {
  readonly hash: string;
  readonly name: string;
  /** An uploaded file has an asset path, and a link has a URL. */
  readonly assetPath: string;
  readonly url: string;
  readonly addedAt: Date;
  readonly authorHash: string;
}

/** Throws unless each of them is an upload of this school or a web link. */
export function newSharedFiles(
  school: School,
  author: Pick<Person, 'hash'>,
  files: readonly NewFileAsset[],
): SharedFile[] {
  const isValid = ({ assetPath, url, name }: NewFileAsset) =>
    name.length <= FILE_NAME_MAX_LENGTH &&
    (url
      ? /^https?:\/\//i.test(url) && !assetPath
      : assets(school).has(assetPath) && FILE_NAME.test(name));
  if (!files.every(isValid)) {
    throw new ConnectError('A file must be an upload or a web link', Code.InvalidArgument);
  }
  return files.map(({ assetPath, url, name }) => ({
    hash: randomUUID(),
    name: name || url,
    assetPath,
    url,
    addedAt: clock.now(),
    authorHash: author.hash,
  }));
}

export function fileDetails(school: School, file: SharedFile) {
  const { assetPath: filePath, addedAt, authorHash, ...details } = file;
  const author = school.people.get(authorHash);
  return {
    ...details,
    filePath,
    fileExtension: fileExtensionOf(filePath),
    timestamp: BigInt(addedAt.getTime()),
    ...(author && { authorPersonView: publicPersonView(author) }),
  };
}
