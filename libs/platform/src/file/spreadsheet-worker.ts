import { spreadsheetJobs } from './spreadsheet-jobs.ts';

interface Order {
  readonly job: keyof typeof spreadsheetJobs;
  readonly input: never;
}

addEventListener('message', ({ data: { job, input } }: MessageEvent<Order>) => {
  try {
    postMessage({ result: spreadsheetJobs[job](input) });
  } catch (error) {
    postMessage({ error: String(error) });
  }
});
