import { cutText } from '#domain/text/cut-text.ts';
import { renameFile } from '#platform/file/rename-file.ts';

const LONGEST_STEM = 10;

/** Shortens the name to ten characters, and keeps the whole extension. */
export function shortenFileName(file: File): File {
  const extension = /(?<=.)\.\w+$/.exec(file.name)?.[0] ?? '';
  const stem = file.name.slice(0, file.name.length - extension.length);
  if (stem.length <= LONGEST_STEM) return file;
  return renameFile(file, cutText(stem, LONGEST_STEM) + extension);
}
