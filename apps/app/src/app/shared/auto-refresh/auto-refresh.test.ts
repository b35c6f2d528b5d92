/*
 * Runs the auto-refresh logic and its controls together in a small dashboard, with fake timers and
 * an in-memory store for the choice. The tests open the dashboard, click its checkbox, move the
 * clock and read the number of refreshes. That number belongs to one component instance, while the
 * store lasts for a whole test, so a second dashboard starts with what the first one saved.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { UserStorage } from '#app/core/storage/user-storage.ts';
import { RefreshControlsComponent } from './components/refresh-controls-component.ts';
import { createAutoRefresh } from './create-auto-refresh.ts';

beforeEach(() => {
  vi.useFakeTimers();
  const kept = new Map<string, unknown>();
  TestBed.overrideProvider(UserStorage, {
    useValue: {
      getItem: (key: string) => Promise.resolve(kept.get(key) ?? null),
      setItem: (key: string, value: unknown) => Promise.resolve(kept.set(key, value)),
    },
  });
});
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

@Component({
  imports: [RefreshControlsComponent],
  template: `<sl-refresh-controls [control]="control" />`,
})
class DashboardComponent {
  refreshes = 0;
  readonly control = createAutoRefresh({
    storageKey: 'dashboard',
    refresh: () => this.refreshes++,
  });
}

async function openDashboard() {
  const fixture = TestBed.createComponent(DashboardComponent);
  const refreshesAfter = async (milliseconds: number) => {
    // The extra 100 ms lets a timer that is due exactly at the end fire as well. It adds up over
    // several calls.
    await vi.advanceTimersByTimeAsync(100 + milliseconds);
    return fixture.componentInstance.refreshes;
  };
  // Gives the stored choice time to load before a test presses the switch.
  await refreshesAfter(0);
  const toggle = () => (fixture.nativeElement as HTMLElement).querySelector('input')!.click();
  return { fixture, refreshesAfter, toggle };
}

it('refreshes every minute while it is on, ends with its page and is remembered', async () => {
  const first = await openDashboard();
  expect(await first.refreshesAfter(60_000)).toBe(0);
  first.toggle();
  expect(await first.refreshesAfter(0)).toBe(1);
  expect(document.body.textContent).toContain('Auto refresh enabled');
  expect(await first.refreshesAfter(120_000)).toBe(3);
  first.fixture.destroy();
  expect(await first.refreshesAfter(120_000)).toBe(3);

  const second = await openDashboard();
  // Loading a stored "on" does not refresh at once as a press does, so this one refresh comes from
  // the timer.
  expect(await second.refreshesAfter(60_000)).toBe(1);
  second.toggle();
  expect(await second.refreshesAfter(120_000)).toBe(1);
});

it('does not refresh a hidden page, and on return only if that is due', async () => {
  const hidden = vi.spyOn(document, 'hidden', 'get');
  const show = (isShown: boolean) => {
    hidden.mockReturnValue(!isShown);
    document.dispatchEvent(new Event('visibilitychange'));
  };
  const { refreshesAfter, toggle } = await openDashboard();
  toggle();
  expect(await refreshesAfter(30_000)).toBe(1);
  show(false);
  expect(await refreshesAfter(10_000)).toBe(1);
  show(true);
  expect(await refreshesAfter(10_000)).toBe(1);
  // The short break did not restart the period: about 30, 10, 10 and 10 seconds since the press
  // make the minute.
  expect(await refreshesAfter(10_000)).toBe(2);

  show(false);
  expect(await refreshesAfter(600_000)).toBe(2);
  show(true);
  // Ten minutes away bring one refresh, not ten, and the next minute counts from the return.
  expect(await refreshesAfter(0)).toBe(3);
  // Not again at the time at which it would have been due without the break.
  expect(await refreshesAfter(59_000)).toBe(3);
  expect(await refreshesAfter(1000)).toBe(4);
});
