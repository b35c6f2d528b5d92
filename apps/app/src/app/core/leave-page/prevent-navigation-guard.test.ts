import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { UnsavedChanges } from '#ui/leave/unsaved-changes.ts';
import { type PreventsNavigation, preventNavigationGuard } from './prevent-navigation-guard.ts';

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
  const ask = vi.spyOn(TestBed.inject(UnsavedChanges), 'ask').mockResolvedValue(false);
  const change = [] as unknown as [never, never, never];
  expect(await TestBed.runInInjectionContext(() => preventNavigationGuard(page, ...change))).toBe(
    expected,
  );
  expect(ask.mock.calls).toEqual(question ? [[question]] : []);
});
