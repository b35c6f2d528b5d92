/*
 * Takes uploads in two steps. The first call checks the declared size and type and records a
 * pending upload, and the following calls append chunks to it. Once the declared size is reached,
 * the bytes move from the pending map to the school's assets, where other code finds them by path.
 */
import { randomUUID } from 'node:crypto';
import { fileExtensionOf } from '#domain/file/file-extension-of.ts';
import { matchesAccept } from '#domain/file/matches-accept.ts';
import { Permission } from '#domain/role/permission.ts';
import {
  AssetChunkConfirmation_ChunkResponseCode as ChunkResponseCode,
  AssetResponseCode,
} from '#generated/asset';
import { AssetCrud } from '#generated/services/asset_crud';
import { callerOf } from '../caller.ts';
import { platformService } from '../platform-service.ts';
import { assets } from './assets.ts';

const MOST_BYTES = 50_000_000;

interface Upload {
  readonly assetPath: string;
  readonly ownerHash: string;
  readonly type: string;
  readonly size: number;
  readonly pieces: Uint8Array[];
}

const UPLOADERS = [Permission.ASSET_UPLOAD] as const;
const access = { newAsset: UPLOADERS, uploadChunk: UPLOADERS };

export const assetCrud = platformService(AssetCrud, access, school => {
  const uploads = new Map<number, Upload>();
  let lastId = 0;
  return {
    newAsset({ size, filename, fileType, inputAccept }, context) {
      if (size < 1 || size > MOST_BYTES)
        return { responseCode: AssetResponseCode.ASSET_INVALID_SIZE };
      if (!matchesAccept({ name: filename, type: fileType }, inputAccept))
        return { responseCode: AssetResponseCode.ASSET_INVALID_TYPE };
      const extension = fileExtensionOf(filename).toLowerCase();
      // The file name contributes only its extension, and without one no dot is added.
      const assetPath = `local-platform/assets/${randomUUID()}${extension && `.${extension}`}`;
      // A type with parameters, such as "text/html; charset=utf-8", doesn't match and is stored as
      // a generic binary.
      const type = /^[\w.+-]+\/[\w.+-]+$/.test(fileType) ? fileType : 'application/octet-stream';
      const ownerHash = callerOf(context).hash;
      uploads.set(++lastId, { assetPath, ownerHash, type, size: Number(size), pieces: [] });
      // Only the answers to the chunks contain the path, which other requests want.
      return { assetId: `${lastId}`, uploadId: lastId };
    },

    /** The chunks arrive in their order. The last one creates the asset. */
    uploadChunk({ uploadId, byteOffset, sourcePart }, context) {
      const upload = uploads.get(uploadId);
      const received = upload?.pieces.reduce((sum, { length }) => sum + length, 0);
      const end = byteOffset + sourcePart.length;
      const chunk = { uploadId, byteOffset };
      // An unknown upload has no owner and fails the first test. After 4 of 10 bytes, only a chunk
      // at offset 4 with at most 6 bytes passes. A refused chunk changes nothing, so the right one
      // can still follow.
      if (
        upload?.ownerHash !== callerOf(context).hash ||
        byteOffset !== received ||
        end > upload.size
      ) {
        return { ...chunk, responseCode: ChunkResponseCode.ERROR };
      }
      const { assetPath, type, size, pieces, ownerHash } = upload;
      pieces.push(sourcePart);
      if (end < size) return { ...chunk, assetPath };
      // Once removed, the upload accepts no further chunks under its ID.
      uploads.delete(uploadId);
      assets(school).set(assetPath, { type, bytes: Buffer.concat(pieces), ownerHash });
      return { ...chunk, assetPath, responseCode: ChunkResponseCode.COMPLETE };
    },
  };
});
