export { saveExport, saveExportIfAny } from './save-export.ts';
