import { Service } from '@angular/core';
import {
  AssetChunkConfirmation_ChunkResponseCode as ChunkResponseCode,
  AssetResponseCode,
  NewAssetRequest_ForecastType as ForecastType,
} from '#generated/asset';
import { AssetCrud } from '#generated/services/asset_crud';
import { grpcClient } from '#wire/client';

const ASSET_CHUNK_SIZE = 512_000;
/** The pauses before a busy backend is asked again, in milliseconds. */
const PAUSES = [200, 1000, 3000];

const { ASSET_BUSY, ASSET_SUCCESS } = AssetResponseCode;

/** Makes assets of files. It tells the user nothing: that is left to the callers. */
@Service()
export class FileUploadManager {
  private readonly client = grpcClient(AssetCrud);

  /** Answers the ID by which other requests name the asset. */
  async uploadFile(file: File): Promise<string> {
    const { assetId, uploadId } = await untilAccepted(
      () =>
        this.client.newAsset({
          size: BigInt(file.size),
          filename: file.name,
          fileType: file.type,
          forecastType: forecastTypeOf(file),
        }),
      ({ responseCode }) => responseCode,
    );
    for (let byteOffset = 0; byteOffset < file.size; byteOffset += ASSET_CHUNK_SIZE) {
      const piece = file.slice(byteOffset, byteOffset + ASSET_CHUNK_SIZE);
      const sourcePart = new Uint8Array(await piece.arrayBuffer());
      await untilAccepted(
        () => this.client.uploadChunk({ uploadId, byteOffset, sourcePart, assetPath: assetId }),
        ({ responseCode, assetResponseCode }) => {
          if (responseCode === ChunkResponseCode.ERROR) return AssetResponseCode.ASSET_FATAL;
          return responseCode === ChunkResponseCode.RETRY ? ASSET_BUSY : assetResponseCode;
        },
      );
    }
    return assetId;
  }
}

async function untilAccepted<A>(
  call: () => Promise<A>,
  codeOf: (answer: A) => AssetResponseCode,
  [pause, ...later]: readonly number[] = PAUSES,
): Promise<A> {
  const answer = await call();
  const code = codeOf(answer);
  if (code === ASSET_SUCCESS) return answer;
  if (code !== ASSET_BUSY || !pause) throw new Error(`The upload was refused with code ${code}`);
  await new Promise(resolve => setTimeout(resolve, pause));
  return untilAccepted(call, codeOf, later);
}

function forecastTypeOf({ type }: File): ForecastType {
  if (type.startsWith('image/')) return ForecastType.IMAGE;
  return type.startsWith('video/') ? ForecastType.VIDEO : ForecastType.DOC;
}
