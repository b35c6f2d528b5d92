import { beforeEach, expect, it, vi } from 'vitest';
import { createSsoState, validateState } from './sso-state.ts';

beforeEach(() => sessionStorage.clear());

it('recognises who comes back, once', () => {
  const state = createSsoState();
  expect(validateState(state)).toBe('here');
  expect(validateState(state)).toBe('unknown');
  expect(validateState('')).toBe('portal');
});

it.each(['', 'forged'])('refuses the state "%s" while another is expected', returned => {
  createSsoState();
  expect(validateState(returned)).toBe('unknown');
});

it.each([
  ['the state that was expected', (state: string) => state, 'unknown'],
  ['no state', () => '', 'portal'],
])('expects nobody after five minutes: %s', (_, returned, origin) => {
  vi.useFakeTimers();
  const state = createSsoState();
  vi.advanceTimersByTime(300_001);
  expect(validateState(returned(state))).toBe(origin);
  vi.useRealTimers();
});

it('recognises who comes back to a phone that has closed the application', () => {
  vi.stubGlobal('cordova', {});
  const state = createSsoState();
  sessionStorage.clear();
  expect(validateState(state)).toBe('here');
  vi.unstubAllGlobals();
});
