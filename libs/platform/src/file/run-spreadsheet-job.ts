import type { spreadsheetJobs } from './spreadsheet-jobs.ts';

type Jobs = typeof spreadsheetJobs;

/** In a worker, which alone loads the library: a long list would hold up the page for seconds. */
export async function runSpreadsheetJob<J extends keyof Jobs>(
  job: J,
  input: Parameters<Jobs[J]>[0],
): Promise<ReturnType<Jobs[J]>> {
  type Result = ReturnType<Jobs[J]>;
  if (typeof Worker === 'undefined') {
    const { spreadsheetJobs } = await import('./spreadsheet-jobs.ts');
    return spreadsheetJobs[job](input as never) as Result;
  }
  const worker = new Worker(new URL('./spreadsheet-worker.ts', import.meta.url), {
    type: 'module',
  });
  try {
    return await new Promise<Result>((resolve, reject) => {
      worker.onmessage = ({ data }: MessageEvent<{ result: Result; error?: string }>) =>
        data.error ? reject(new Error(data.error)) : resolve(data.result);
      worker.onerror = () => reject(new Error('The spreadsheet worker could not be loaded'));
      worker.postMessage({ job, input });
    });
  } finally {
    worker.terminate();
  }
}
