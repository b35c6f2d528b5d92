interface FileInfo {
  readonly name: string;
  readonly type: string;
  readonly lastModified?: number;
}

/**
 * Creates a file from data. It is a blob with a name, because the phone shell replaces the global
 * `File` with a handle that has no data. `FormData` ignores the name, so pass it as the third
 * argument.
 */
export function toNamedFile(data: BlobPart, info: FileInfo): File {
  const { name, type, lastModified = Date.now() } = info;
  return Object.assign(new Blob([data], { type }), { name, lastModified }) as File;
}
