export { type SharedFileList, createFileList } from './create-file-list.ts';
