/*
 * Turns the URLs that the camera plugins return into ordinary files. Each URL is first resolved to
 * a handle, and then the handles are read in parallel. A single failure in either stage rejects
 * the whole call.
 */
import { phoneShell } from '../device/phone-shell.ts';
import { toNamedFile } from '../file/to-named-file.ts';

/** Reads the shell's local files into memory, in the order of their URLs. Directories are dropped. */
export async function readPickedFiles(urls: readonly string[]): Promise<File[]> {
  const { resolveLocalFileSystemURL } = phoneShell;
  if (!resolveLocalFileSystemURL) throw new Error('The shell has no resolveLocalFileSystemURL');
  const handles = await Promise.all(
    urls.map(
      url =>
        new Promise<File | undefined>((resolve, reject) =>
          resolveLocalFileSystemURL(
            url,
            entry => (entry.isFile ? entry.file(resolve, reject) : resolve(undefined)),
            reject,
          ),
        ),
    ),
  );
  // Directories arrive here as undefined. Filtering keeps the order of the remaining handles.
  return Promise.all(handles.filter(handle => !!handle).map(readIntoMemory));
}

function readIntoMemory(handle: File): Promise<File> {
  // The buffer carries only bytes, so the name, type and modification time are taken from the
  // handle.
  const { name, type, lastModified } = handle;
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    reader.onload = () => resolve(toNamedFile(reader.result!, { name, type, lastModified }));
    reader.onerror = () => reject(reader.error!);
    reader.readAsArrayBuffer(handle);
  });
}
