/*
 * Drives the check-in dialog through the overlay and the page's own elements, as a user would. One
 * dialog goes through an empty code, a refusal, a failed call and a success, so each step builds
 * on the state that the previous one left behind.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, it, vi } from 'vitest';
import { OverlayHost } from '../layer/overlay-host.ts';
import { SlSuccessDialogService } from '../success/sl-success-dialog-service.ts';
import { EventCodeCheckInDialogComponent } from './event-code-check-in-dialog-component.ts';

it('keeps a code that was refused, and closes with the right one', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  const open = vi.fn();
  TestBed.configureTestingModule({
    providers: [provideRouter([]), { provide: SlSuccessDialogService, useValue: { open } }],
  });
  const checkInToEvent = vi.fn<() => Promise<{ errorMessage: string }>>();
  const closed = vi.fn();
  TestBed.inject(OverlayHost)
    .openDialog(EventCodeCheckInDialogComponent, {
      data: { eventReasonId: 3, eventTitle: 'Science fair', checkInToEvent },
    })
    .closed.subscribe(closed);
  TestBed.tick();
  const input = document.querySelector<HTMLInputElement>('sl-layer input')!;
  const pressEnter = async () => {
    for (const type of ['keydown', 'keyup'])
      input.dispatchEvent(new KeyboardEvent(type, { key: 'Enter' }));
    // The timer fires after the promise callbacks of `submit` have run, so the tick that follows
    // renders their outcome.
    await new Promise(resolve => setTimeout(resolve));
    TestBed.tick();
  };
  const message = () => document.body.textContent;

  await pressEnter();
  expect(checkInToEvent).not.toHaveBeenCalled();

  input.value = 'maple';
  input.dispatchEvent(new Event('input'));
  checkInToEvent.mockResolvedValueOnce({ errorMessage: 'The event is over' });
  // Both presses send their keys before either waits. The second finds `checkingCode` already set
  // and returns, so only one call is made.
  await Promise.all([pressEnter(), pressEnter()]);
  expect(checkInToEvent).toHaveBeenCalledExactlyOnceWith(3, 'maple');
  expect(message()).toContain('The event is over');

  checkInToEvent.mockRejectedValueOnce(new Error('offline'));
  await pressEnter();
  expect(message()).toContain('Unable to check in at the moment, please try again later');
  // A failed call must leave the typed code in place, so that the next press sends it again.
  expect(input.value).toBe('maple');
  expect(closed).not.toHaveBeenCalled();

  checkInToEvent.mockResolvedValueOnce({ errorMessage: '' });
  await pressEnter();
  expect(closed).toHaveBeenCalledWith({ correctCode: true });
  // The success came from a new attempt, which dismisses the message of the previous one before it
  // calls.
  expect(message()).not.toContain('Unable to check in');
  expect(open).toHaveBeenCalledWith({ text: 'Checked In!' });
});
