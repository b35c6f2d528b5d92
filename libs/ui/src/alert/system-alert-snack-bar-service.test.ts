/*
 * Checks how long snackbars stay and when their action runs, by reading the document while fake
 * timers advance. Opening a message replaces the previous one, so at most one text is expected at
 * a time.
 */
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { SystemAlertSnackBarService } from './system-alert-snack-bar-service.ts';

describe('SystemAlertSnackBarService', () => {
  beforeEach(() => void vi.useFakeTimers());
  afterEach(() => void vi.useRealTimers());

  const button = () => document.querySelector<HTMLElement>('sl-system-alert-snackbar button');
  // Renders first, then returns one string per snackbar, with its text and button labels joined by
  // single spaces.
  function read(): string[] {
    TestBed.tick();
    const shown = document.querySelectorAll('sl-system-alert-snackbar');
    return Array.from(shown, ({ textContent }) => textContent.replace(/\s+/g, ' ').trim());
  }

  it('keeps errors and warnings until they are dismissed, but not other messages', () => {
    const snackBar = TestBed.inject(SystemAlertSnackBarService);

    snackBar.success('Saved');
    expect(read()).toEqual(['Saved']);
    vi.advanceTimersByTime(6000);
    expect(read()).toEqual([]);

    snackBar.default('Saved');
    snackBar.warning('FlexTime closes in 5 minutes');
    snackBar.error('Failed to end hall pass');
    // The warning replaced 'Saved' and the error replaced the warning, so just the error is left,
    // and a minute does not remove it.
    vi.advanceTimersByTime(60_000);
    expect(read()).toEqual(['Failed to end hall pass Okay']);
    button()!.click();
    expect(read()).toEqual([]);
  });

  it('runs the action when its button is pressed, after the snackbar has gone', () => {
    const snackBar = TestBed.inject(SystemAlertSnackBarService);
    // Reads the document during the click, which proves that the snackbar is removed before the
    // action starts.
    const onClick = vi.fn(() => expect(read()).toEqual([]));
    const config = {
      type: 'success',
      message: 'Added',
      action: { label: 'View', onClick },
    } as const;

    snackBar.open(config);
    // Running out of time closes the snackbar without running its action.
    vi.advanceTimersByTime(6000);
    expect(onClick).not.toHaveBeenCalled();

    snackBar.open(config);
    expect(read()).toEqual(['Added View']);
    button()!.click();
    expect(onClick).toHaveBeenCalledOnce();
  });
});
