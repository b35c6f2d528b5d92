import type { ValueOf } from '#domain/type/value-of.ts';
import { CHECK_RUNNING } from '../form/form-control-base.ts';

export const FileUploadStatus = {
  /** Not started. */
  PENDING: 0,
  UPLOADING: 1,
  /** The content is sent, and the asset is being prepared. */
  PROCESSING: 2,
  DONE: 3,
  ERROR_UNKNOWN: 4,
} as const;
export type FileUploadStatus = ValueOf<typeof FileUploadStatus>;

export const isRunning = (status: FileUploadStatus): boolean =>
  status === FileUploadStatus.UPLOADING || status === FileUploadStatus.PROCESSING;

/** The error that keeps a form from being saved while one of its uploads runs or has failed. */
export function uploadErrorOf(...statuses: FileUploadStatus[]): { error?: { kind: string } } {
  if (statuses.includes(FileUploadStatus.ERROR_UNKNOWN)) return { error: { kind: 'uploadFailed' } };
  return statuses.some(isRunning) ? { error: { kind: CHECK_RUNNING } } : {};
}
