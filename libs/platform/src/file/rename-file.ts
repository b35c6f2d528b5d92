import { toNamedFile } from './to-named-file.ts';

/**
 * Returns a copy of the file with another name. If that has no extension, the copy keeps the one of
 * the file. A number, as in "Minutes 2.1", isn't an extension.
 */
export function renameFile(file: File, name: string): File {
  const extension = /.\.(?!\d+$)\w+$/;
  const newName = extension.test(name) ? name : name + (/.(\.\w+)$/.exec(file.name)?.[1] ?? '');
  const { type, lastModified } = file;
  return toNamedFile(file, { name: newName, type, lastModified });
}
