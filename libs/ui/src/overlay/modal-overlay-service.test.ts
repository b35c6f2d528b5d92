/*
 * Opens an overlay through `ModalOverlayService` and records what `afterClosed` delivers,
 * including its completion. With fake timers, the tests step through the time for which a success
 * message is shown, or cut it short in several ways. Others cover closing without a message and
 * the handling of Escape.
 */
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { ModalOverlayActionType, type ModalOverlayConfig } from './modal-overlay-config.ts';
import { ModalOverlayRef } from './modal-overlay-ref.ts';
import { ModalOverlayService } from './modal-overlay-service.ts';

const { CLOSE, CREATE, DELETE, ESCAPE } = ModalOverlayActionType;

@Component({ template: '<button>Save</button>' })
class EditorComponent {}

describe('ModalOverlayService', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  // Call it once per test: it configures the `TestBed`, which can't be configured again after the
  // first injection.
  function open(config?: ModalOverlayConfig) {
    TestBed.configureTestingModule({
      providers: [provideRouter([{ path: '**', component: EditorComponent }])],
    });
    const overlay = TestBed.inject(ModalOverlayService).open(EditorComponent, config);
    const results: unknown[] = [];
    overlay.afterClosed.subscribe({
      next: result => results.push(result),
      complete: () => results.push('complete'),
    });
    return { overlay, results };
  }
  // Such an event doesn't bubble by default, so it is sent to the body itself.
  const press = (key: string) => document.body.dispatchEvent(new KeyboardEvent('keydown', { key }));
  const saved = { type: CREATE, data: 7 };

  it('shows that a record was saved before it closes', () => {
    const { overlay, results } = open({ beforeCloseSuccess: 'blackOutScheduleUpdated' });
    overlay.close(CREATE, 7);
    expect(overlay.beforeCloseSuccess()?.message).toBe('Schedule Saved');
    // The message has a `hangTime` of 1500, so the overlay is still open after 1499 ms.
    vi.advanceTimersByTime(1499);
    expect(results).toEqual([]);
    vi.advanceTimersByTime(1);
    expect(results).toEqual([saved, 'complete']);
  });

  it.each<[string, (overlay: ModalOverlayRef) => unknown]>([
    ['Escape', () => press('Escape')],
    ['the opened component', overlay => overlay.close(CLOSE)],
    ['leaving the page', () => TestBed.inject(Router).navigateByUrl('/elsewhere')],
  ])('reports a saved record also when %s ends the message', async (_, leave) => {
    const { overlay, results } = open({ beforeCloseSuccess: 'blackOutScheduleUpdated' });
    overlay.close(CREATE, 7);
    // The timer hasn't fired yet. Escape and `close(CLOSE)` end in `finish`, which prefers the
    // saved result. Navigation closes the layer without a result, and `afterClosed` then falls
    // back to the saved one.
    await leave(overlay);
    expect(results).toEqual([saved, 'complete']);
  });

  it('closes at once after a deletion', () => {
    const deleted = open({ beforeCloseSuccess: 'blackOutScheduleUpdated' });
    // `DELETE` doesn't count as saving, so the configured message is skipped.
    deleted.overlay.close(DELETE);
    expect(deleted.results).toEqual([{ type: DELETE, data: undefined }, 'complete']);
  });

  it('closes on Escape unless that is disabled', () => {
    const { overlay, results } = open();
    overlay.disableEscape();
    press('Escape');
    expect(results).toEqual([]);
    overlay.close(CLOSE);

    // Escape is disabled per handle, so a second overlay reacts to it again.
    const onClosed = vi.fn();
    TestBed.inject(ModalOverlayService).open(EditorComponent).afterClosed.subscribe(onClosed);
    press('Escape');
    expect(onClosed).toHaveBeenCalledWith({ type: ESCAPE, data: undefined });
  });
});
