import { spreadsheetJobs } from './spreadsheet-jobs.ts';

interface Order {
  readonly job: keyof typeof spreadsheetJobs;
  readonly input: never;
}

const ROWS_AT_ONCE = 1000;

addEventListener('message', ({ data: { job, input } }: MessageEvent<Order>) => {
  try {
    const result = spreadsheetJobs[job](input);
    // The page takes in a long list part by part, or it would stand still meanwhile.
    const rows = Array.isArray(result) ? result : [];
    for (let start = 0; start < rows.length; start += ROWS_AT_ONCE) {
      postMessage({ rows: rows.slice(start, start + ROWS_AT_ONCE) });
    }
    postMessage(Array.isArray(result) ? {} : { result });
  } catch (error) {
    postMessage({ error: String(error) });
  }
});
