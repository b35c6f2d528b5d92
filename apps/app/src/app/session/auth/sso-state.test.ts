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

it('expects nobody after five minutes', () => {
  vi.useFakeTimers();
  const state = createSsoState();
  vi.advanceTimersByTime(300_001);
  expect(validateState(state)).toBe('unknown');
  vi.useRealTimers();
});
