import { lastValueFrom, tap } from 'rxjs';
import { saveBytesAsFile } from '#platform/file/save-bytes-as-file.ts';
import type { MessageStream } from '../client/grpc-client.ts';

/** A piece of the file, or its name, which may come before, between or after the pieces. */
interface ExportChunk {
  readonly info:
    | { readonly case: 'chunk'; readonly value: Uint8Array }
    | { readonly case: 'filename'; readonly value: string }
    | { readonly case: undefined; readonly value?: undefined };
}

/**
 * Saves the file that an export streams, as in `saveExport(client.exportPeople({}))`, and resolves
 * when it is saved. Rejects without saving anything if the stream fails or lacks the data or the
 * name.
 */
export async function saveExport(stream: MessageStream<ExportChunk>, filename = ''): Promise<void> {
  if (!(await saveExportIfAny(stream, filename))) throw new Error('The export brought no file.');
}

/** For exports that may end without a file. Resolves to whether one was saved. */
export async function saveExportIfAny(
  stream: MessageStream<ExportChunk>,
  filename = '',
): Promise<boolean> {
  const pieces: BlobPart[] = [];
  const received = stream.pipe(
    tap(({ info }) => {
      if (info.case === 'chunk') pieces.push(info.value as Uint8Array<ArrayBuffer>);
      if (info.case === 'filename') filename = info.value;
    }),
  );
  await lastValueFrom(received, { defaultValue: undefined });

  const data = new Blob(pieces);
  if (!data.size || !filename) return false;
  saveBytesAsFile(data, filename);
  return true;
}
