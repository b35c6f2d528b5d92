export { saveExport } from './save-export.ts';
