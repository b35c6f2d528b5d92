import type { TestSISResponse } from '#generated/sis';
import { SisTestMessages } from './sis-test-messages.ts';

export interface SisTestReport {
  readonly heading: string;
  readonly tip?: string;
  readonly output?: string;
}

/**
 * Converts the result of a connection test to a message. A SIS answers with web pages and logs of
 * its own.
 */
export function readSisTest({
  error,
  rawresponse,
}: Pick<TestSISResponse, 'error' | 'rawresponse'>): SisTestReport {
  if (error) {
    const [, statusLine] = /<h2[^>]*>\s*(\d{3}[^<]*)/i.exec(error) ?? [];
    return {
      heading: SisTestMessages.TOKEN_ERROR,
      output: statusLine ?? error,
      ...(statusLine && { tip: SisTestMessages.TIP }),
    };
  }
  const [, statusLine = '', answer = ''] = rawresponse.split('\n');
  const status = Number(/\d{3}/.exec(statusLine)?.[0]);
  if (answer.includes('"users":[]')) {
    return { heading: SisTestMessages.NO_USERS, tip: SisTestMessages.TIP, output: rawresponse };
  }
  const isSuccess = status >= 200 && status < 300;
  return {
    heading: isSuccess ? SisTestMessages.SUCCESS : SisTestMessages.DATA_ERROR,
    output: rawresponse,
  };
}
