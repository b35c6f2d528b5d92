import type { ValueOf } from '../type/value-of.ts';

/** The sizes of an ID photo. The backend makes the others from the one that was uploaded. */
export const StudentIdPresetSize = {
  RAW: 'raw',
  THUMB: 'thumb',
  ID_FULL: 'id-full',
  /** Published with the assets, not read from the bucket. */
  AVATAR: 'avatar',
} as const;
export type StudentIdPresetSize = ValueOf<typeof StudentIdPresetSize>;

/** Where uploads wait until the backend has matched them to people. */
export const TempImageDirectory = 'temp';

export const StudentIdImagePath = {
  ROOT: 'student-ids',

  /** As in "student-ids/maple-ridge/thumb/theo.png". */
  getFilePath: (
    fileName: string,
    directory: StudentIdPresetSize | typeof TempImageDirectory,
    sorlaHash: string,
    extra?: string,
  ): string =>
    [StudentIdImagePath.ROOT, sorlaHash, directory, ...(extra ? [extra] : []), fileName].join('/'),
} as const;
