export { exportXlsx } from './export-xlsx.ts';
export { renameFile } from './rename-file.ts';
export { saveBytesAsFile } from './save-bytes-as-file.ts';
