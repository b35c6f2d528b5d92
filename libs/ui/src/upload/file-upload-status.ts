import type { ValueOf } from '#domain/type/value-of.ts';
import { CHECK_RUNNING } from '../form/form-control-base.ts';

export const FileUploadStatus = {
  /** Not started. */
  PENDING: 0,
  UPLOADING: 1,
  /** The file has been sent, and the backend is preparing the asset. */
  PROCESSING: 2,
  DONE: 3,
  ERROR_UNKNOWN: 4,
} as const;
export type FileUploadStatus = ValueOf<typeof FileUploadStatus>;

export const isRunning = (status: FileUploadStatus): boolean =>
  status === FileUploadStatus.UPLOADING || status === FileUploadStatus.PROCESSING;

/**
 * Returns the error that makes a form invalid while one of its uploads is running or has failed.
 */
export function uploadErrorOf(...statuses: FileUploadStatus[]): { error?: { kind: string } } {
  if (statuses.includes(FileUploadStatus.ERROR_UNKNOWN)) return { error: { kind: 'uploadFailed' } };
  return statuses.some(isRunning) ? { error: { kind: CHECK_RUNNING } } : {};
}
