import { toNamedFile } from './to-named-file.ts';

/**
 * A copy of the file under another name, which keeps the extension where the name has none. A number, as in
 * "Minutes 2.1", is no extension.
 */
export function renameFile(file: File, name: string): File {
  const extension = /.\.(?!\d+$)\w+$/;
  const newName = extension.test(name) ? name : name + (/.(\.\w+)$/.exec(file.name)?.[1] ?? '');
  const { type, lastModified } = file;
  return toNamedFile(file, { name: newName, type, lastModified });
}
