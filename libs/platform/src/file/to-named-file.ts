interface FileInfo {
  readonly name: string;
  readonly type: string;
  readonly lastModified?: number;
}

/**
 * Makes a file of data. It is a blob with a name, because the phone shell replaces the global `File` by a
 * handle without data. `FormData` ignores that name and takes one as its third argument.
 */
export function toNamedFile(data: BlobPart, info: FileInfo): File {
  const { name, type, lastModified = Date.now() } = info;
  return Object.assign(new Blob([data], { type }), { name, lastModified }) as File;
}
