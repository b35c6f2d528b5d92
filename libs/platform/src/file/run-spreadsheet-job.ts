import type { spreadsheetJobs } from './spreadsheet-jobs.ts';

type Jobs = typeof spreadsheetJobs;

interface Answer<Result> {
  /** Some of the rows of a list. A message without rows ends the list. */
  readonly rows?: readonly string[][];
  readonly result?: Result;
  readonly error?: string;
}

/**
 * Runs the job in a worker, because a long list would block the page for seconds. Only the worker
 * loads the library.
 */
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
      const list: string[][] = [];
      worker.onmessage = ({ data: { rows, result, error } }: MessageEvent<Answer<Result>>) => {
        if (rows) list.push(...rows);
        else if (error) reject(new Error(error));
        else resolve(result ?? (list as Result));
      };
      worker.onerror = () => reject(new Error('The spreadsheet worker could not be loaded'));
      worker.postMessage({ job, input });
    });
  } finally {
    worker.terminate();
  }
}
