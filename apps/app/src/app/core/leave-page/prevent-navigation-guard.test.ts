import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { afterEach, expect, it, vi } from 'vitest';
import { type PreventsNavigation, preventNavigationGuard } from './prevent-navigation-guard.ts';

afterEach(() => void vi.unstubAllGlobals());

it.each<[string, PreventsNavigation, string | undefined, boolean]>([
  ['has nothing to lose', {}, undefined, true],
  ['answers nothing', { preventNavigation: () => Promise.resolve(undefined) }, undefined, true],
  ['asks', { preventNavigation: () => of('first', 'Leave?') }, 'Leave?', false],
  ['asked itself', { preventNavigation: () => '~PREVENT_NAVIGATION_HANDLED~' }, undefined, false],
  [
    'is broken',
    {
      preventNavigation: () => {
        throw new Error('broken');
      },
    },
    'Are you sure you want to leave?',
    false,
  ],
])('a page that %s', async (_, page, question, expected) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const confirm = vi.fn(() => false);
  vi.stubGlobal('confirm', confirm);
  const change = [] as unknown as [never, never, never];
  expect(await TestBed.runInInjectionContext(() => preventNavigationGuard(page, ...change))).toBe(
    expected,
  );
  expect(confirm.mock.calls).toEqual(question ? [[question]] : []);
});
