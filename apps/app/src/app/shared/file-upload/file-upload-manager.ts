import { Service, computed, inject } from '@angular/core';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import {
  AssetChunkConfirmation_ChunkResponseCode as ChunkResponseCode,
  AssetResponseCode,
  NewAssetRequest_ForecastType as ForecastType,
} from '#generated/asset';
import { AssetCrud } from '#generated/services/asset_crud';
import { FileRefusedError, type FileUploadOptions } from '#ui/source/file-uploader.ts';
import { type PendingCall, grpcClient } from '#wire/client/grpc-client.ts';

const ASSET_CHUNK_SIZE = 512_000;
/** A browser opens six connections to a host, and live lists use some of them. */
const MOST_UPLOADS = 3;
/** The delays before a busy backend is asked again, in milliseconds. */
const PAUSES = [200, 1000, 3000];

const { ASSET_BUSY, ASSET_INVALID_SIZE, ASSET_INVALID_TYPE, ASSET_SUCCESS } = AssetResponseCode;

/** Uploads files as assets. It shows no messages, since that is up to the callers. */
@Service()
export class FileUploadManager {
  private readonly client = grpcClient(AssetCrud);
  private readonly authInfo = inject(AuthInfoService);

  /**
   * The files that were picked in a file list, for its upload overlay. They are dropped when the
   * person changes.
   */
  private readonly pendingFiles = computed(() => {
    this.authInfo.authPersonHash();
    return new Map<string, readonly File[]>();
  });

  addPendingFiles(key: string, files: readonly File[]): void {
    this.pendingFiles().set(key, files);
  }

  getPendingFiles(key: string): readonly File[] | undefined {
    return this.pendingFiles().get(key);
  }

  clearPendingFiles(key: string): void {
    this.pendingFiles().delete(key);
  }

  private running = 0;
  private readonly waiting: (() => void)[] = [];

  /**
   * Uploads the file and returns the asset's path, which identifies it in other requests. Further
   * uploads wait for their turn.
   */
  async uploadFile(...upload: Parameters<typeof this.sendFile>): Promise<string> {
    if (this.running < MOST_UPLOADS) this.running++;
    else await new Promise<void>(resolve => this.waiting.push(resolve));
    try {
      return await this.sendFile(...upload);
    } finally {
      const next = this.waiting.shift();
      if (next) next();
      else this.running--;
    }
  }

  /** Only one chunk is in memory at a time. */
  private async sendFile(
    file: File,
    accept = '',
    { signal, onProgress }: FileUploadOptions = {},
  ): Promise<string> {
    const { assetId, uploadId } = await untilAccepted(
      () =>
        this.client.newAsset({
          size: BigInt(file.size),
          filename: file.name,
          fileType: file.type,
          forecastType: forecastTypeOf(file),
          inputAccept: accept,
        }),
      ({ responseCode }) => responseCode,
      signal,
    );
    // Some backends send the path only when they confirm the chunks, and others use it as the ID.
    let assetPath = assetId;
    for (let byteOffset = 0; byteOffset < file.size; byteOffset += ASSET_CHUNK_SIZE) {
      const piece = file.slice(byteOffset, byteOffset + ASSET_CHUNK_SIZE);
      const sourcePart = new Uint8Array(await piece.arrayBuffer());
      const confirmation = await untilAccepted(
        () => this.client.uploadChunk({ uploadId, byteOffset, sourcePart, assetPath: assetId }),
        ({ responseCode, assetResponseCode }) => {
          if (responseCode === ChunkResponseCode.ERROR) return AssetResponseCode.ASSET_FATAL;
          return responseCode === ChunkResponseCode.RETRY ? ASSET_BUSY : assetResponseCode;
        },
        signal,
      );
      assetPath = confirmation.assetPath || assetPath;
      onProgress?.(Math.floor((100 * (byteOffset + piece.size)) / file.size));
    }
    return assetPath;
  }
}

async function untilAccepted<A>(
  start: () => PendingCall<A>,
  codeOf: (answer: A) => AssetResponseCode,
  signal: AbortSignal | undefined,
  [pause, ...later]: readonly number[] = PAUSES,
): Promise<A> {
  signal?.throwIfAborted();
  const call = start();
  // Otherwise a removed file would keep its turn until the backend answers, if it ever does.
  signal?.addEventListener('abort', call.cancel);
  const answer = await call;
  const code = codeOf(answer);
  if (code === ASSET_SUCCESS) return answer;
  if (code === ASSET_INVALID_TYPE) throw new FileRefusedError('type');
  if (code === ASSET_INVALID_SIZE) throw new FileRefusedError('size');
  if (code !== ASSET_BUSY || !pause) throw new Error(`The upload was refused with code ${code}`);
  await new Promise(resolve => setTimeout(resolve, pause));
  return untilAccepted(start, codeOf, signal, later);
}

function forecastTypeOf({ type }: File): ForecastType {
  if (type.startsWith('image/')) return ForecastType.IMAGE;
  return type.startsWith('video/') ? ForecastType.VIDEO : ForecastType.DOC;
}
