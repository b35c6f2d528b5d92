export { FileStorage } from './file-storage.ts';
export { HostedFileStorage } from './hosted-file-storage.ts';
