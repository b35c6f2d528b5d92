export { FileDownloader } from './file-downloader.ts';
export { type FileDownloadStatus, type FileListEntry, FileListStatus } from './file-list-status.ts';
export { FileUploadManager } from './file-upload-manager.ts';
