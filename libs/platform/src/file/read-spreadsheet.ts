import { runSpreadsheetJob } from './run-spreadsheet-job.ts';

/**
 * Returns the rows of an .xlsx, .xls or .csv file as texts. IDs keep all their digits and leading
 * zeros, and the dates of a workbook have the form "2011-03-14". Rejects for any other file.
 */
export async function readSpreadsheet(file: File): Promise<string[][]> {
  return runSpreadsheetJob('read', { bytes: await file.arrayBuffer(), name: file.name });
}
