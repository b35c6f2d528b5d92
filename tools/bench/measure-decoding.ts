import { execFileSync } from 'node:child_process';

/**
 * Each run has its own process, because users wait for the first decoding and not for the
 * hundredth.
 */
export function measureDecoding() {
  const script = `${import.meta.dirname}/decode-once.ts`;
  return JSON.parse(execFileSync(process.execPath, [script], { encoding: 'utf8' })) as Record<
    string,
    number
  >;
}
