interface FileMetadata {
  readonly country: string;
  readonly environment: string;
  readonly clientVersion: string;
}

const LONGEST_NAME = 100;

/**
 * Returns a name that shows the host's operators where a video comes from, such as
 * "usa-live-1.2.0-Concert.mp4".
 */
export function uploadFileName(name: string, meta: FileMetadata): string {
  const { country, environment, clientVersion } = meta;
  const origin = [country.toLowerCase(), environment, clientVersion].filter(Boolean);
  return [...origin, name.slice(-LONGEST_NAME)].join('-').replace(/[^\p{L}\p{N}._-]+/gu, '_');
}
