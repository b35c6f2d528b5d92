export { exportCsv, exportXlsx } from './export-xlsx.ts';
export { readSpreadsheet } from './read-spreadsheet.ts';
export { renameFile } from './rename-file.ts';
export { saveBytesAsFile } from './save-bytes-as-file.ts';
