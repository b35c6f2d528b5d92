/*
 * Opens celebrations in a modal container and follows them with fake timers from display to
 * closing and completion. Two further tests cover a celebration that cannot be shown, and the
 * wording and icon of rows in the points history.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { SlModalContainerDirective } from '#ui/modal/sl-modal-container-directive.ts';
import { BadgeDialogService, PointsDialogService } from './celebration-services.ts';
import { PointsHistoryItemComponent } from './components/points-history-item-component.ts';

/**
 * Gives the modals a place to appear. The test of the failure does without it.
 */
@Component({ imports: [SlModalContainerDirective], template: '<ng-container slModalContainer />' })
class FrameComponent {}

afterEach(() => vi.useRealTimers());

const shown = () => document.querySelector('sl-celebration');
const waitForText = (text: string) =>
  vi.waitFor(() => expect(shown()?.textContent).toContain(text), { interval: 10 });

it('shows the latest celebration for three seconds, and finishes two seconds later', async () => {
  await TestBed.createComponent(FrameComponent).whenStable();
  // Loads the modules while the clock is still real, so that the service's own import finds them
  // ready under fake timers.
  await Promise.all([
    import('./components/celebration-component.ts'),
    import('#ui/layer/overlay-host.ts'),
  ]);
  vi.useFakeTimers();
  void TestBed.inject(PointsDialogService).open({
    text: '',
    body: '<b>Well</b> done<script></script>',
  });
  await waitForText('POINTS SENT');
  // Simple markup in the body is kept, and the script element is removed.
  expect(shown()?.querySelector('.body')?.innerHTML).toBe('<b>Well</b> done');

  await vi.advanceTimersByTimeAsync(2000);
  const finished = vi.fn();
  void TestBed.inject(BadgeDialogService).open({}).then(finished);
  await waitForText('BADGE SENT');
  await vi.advanceTimersByTimeAsync(2000);
  // About four seconds in, the first celebration's closing time has passed, but that must not
  // close the second one, which is two seconds old.
  expect(shown()?.textContent).toContain('BADGE SENT');

  await vi.advanceTimersByTimeAsync(1500);
  // At 3.5 seconds the badge has closed, but its promise resolves only at 5.
  expect(shown()).toBeNull();
  expect(finished).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1500);
  expect(finished).toHaveBeenCalled();
});

it('lets its caller go on when it cannot be shown', async () => {
  const report = vi.spyOn(TestBed.inject(FailureService), 'report').mockReturnValue();
  // The promise resolves although opening fails, because the error is reported instead of thrown.
  await TestBed.inject(PointsDialogService).open({});
  expect(report).toHaveBeenCalledOnce();
});

// Only exactly 1 takes the singular, so -1 gives "PTS". With 0 points the line is absent, and an
// unknown type gets the general history icon.
it.each([
  [1, 'PRAISE', '1 PT', 'praise'],
  [-1, '', '-1 PTS', 'custom'],
  [0, 'NEW_KIND', undefined, 'variant-history'],
])('shows a history row of %i points of type "%s"', async (points, type, line, iconClass) => {
  const fixture = TestBed.createComponent(PointsHistoryItemComponent);
  // Months count from 0 in `Date`, so 2 is March.
  fixture.componentRef.setInput('item', {
    points,
    type,
    reason: '',
    date: toDateTime(new Date(2024, 2, 5)),
  });
  await fixture.whenStable();
  const row = fixture.nativeElement as HTMLElement;
  expect(row.querySelector('b')?.textContent).toBe(line);
  expect(row.textContent).toContain('Mar 5, 2024');
  expect(row.querySelector('sl-points-history-icon')?.classList).toContain(iconClass);
});
