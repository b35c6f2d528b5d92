/*
 * Runs readSisTest over pairs of error and transcript and compares heading, tip and output. The
 * rows cover successful, empty, redirected, broken and missing answers, then errors with and
 * without a web page.
 */
import { expect, it } from 'vitest';
import { readSisTest } from './read-sis-test.ts';

/**
 * Puts the request on the first line, because the reader expects the status on the second and the
 * body on the third.
 */
const answer = (...lines: string[]) => ['GET /users', ...lines].join('\n');

it.each([
  ['', answer('HTTP/1.1 200 OK', '{"users":[{"id":1}]}'), 'SUCCESS', undefined],
  ['', answer('HTTP/1.1 200 OK', '{"users":[]}'), 'NO USERS FOUND IN SIS', 'Try'],
  ['', answer('HTTP/1.1 302 Found', ''), 'ERROR GETTING DATA', undefined],
  ['', answer('Connection reset'), 'ERROR GETTING DATA', undefined],
  ['', '', 'ERROR GETTING DATA', undefined],
  ['<p><h2>401 Unauthorized</h2></p>', '', 'ERROR GETTING AUTHENTICATION TOKEN', 'Try'],
  ['No such client', '', 'ERROR GETTING AUTHENTICATION TOKEN', undefined],
])('reads the error "%s" and the transcript "%s"', (error, rawresponse, heading, tip) => {
  const report = readSisTest({ error, rawresponse });
  expect(report.heading).toBe(heading);
  expect(report.tip?.slice(0, 3)).toBe(tip);
  // A tip comes with an error only if a status line was found in its markup; otherwise the error
  // is passed on unchanged.
  if (error) expect(report.output).toBe(tip ? '401 Unauthorized' : error);
});
