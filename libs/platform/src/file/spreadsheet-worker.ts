import { spreadsheetJobs } from './spreadsheet-jobs.ts';

interface Order {
  readonly job: keyof typeof spreadsheetJobs;
  readonly input: never;
}

const ROWS_AT_ONCE = 1000;

addEventListener('message', ({ data: { job, input } }: MessageEvent<Order>) => {
  try {
    const result = spreadsheetJobs[job](input);
    // Sends a long list in parts. Receiving it at once would block the page.
    const rows = Array.isArray(result) ? result : [];
    for (let start = 0; start < rows.length; start += ROWS_AT_ONCE) {
      postMessage({ rows: rows.slice(start, start + ROWS_AT_ONCE) });
    }
    postMessage(Array.isArray(result) ? {} : { result });
  } catch (error) {
    postMessage({ error: String(error) });
  }
});
