import { runSpreadsheetJob } from './run-spreadsheet-job.ts';

/**
 * The rows of an .xlsx, .xls or .csv file as texts. IDs keep all their digits and leading zeros, and
 * the dates of a workbook come as "2011-03-14". Fails where the file is none of these.
 */
export async function readSpreadsheet(file: File): Promise<string[][]> {
  return runSpreadsheetJob('read', { bytes: await file.arrayBuffer(), name: file.name });
}
