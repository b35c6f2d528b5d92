/*
 * Checks the version comparison: 7.9.0 is older than 7.10.0 because parts compare as numbers, and
 * a pre-release precedes its release.
 */
import { expect, it } from 'vitest';
import { isAppMinimumVersion } from './app-updater-service.ts';

it.each([
  ['7.9.0', '7.10.0', false],
  ['7.10.0', '7.10.0', true],
  ['v7.9.0-rc.25', '7.9.0', false],
  ['7.9.0', '', true],
  ['local', '7.10.0', true],
])('version %s with the minimum "%s": may go on is %s', (version, minimum, expected) => {
  expect(isAppMinimumVersion(version, minimum)).toBe(expected);
});
