/*
 * Checks what an alert does with a message about a lost connection once the window reports
 * `online`. One test reads the text that remains, with the event sent before or after the message
 * is drawn. The other makes sure that an alert with an action stays and does not run it.
 */
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { FailureMessages } from '../failure/failure-messages.ts';
import { SystemAlertComponent } from './system-alert-component.ts';
import { SystemAlertSnackBarService } from './system-alert-snack-bar-service.ts';

it.each([
  ['before', false],
  ['after', true],
])('no longer says that there is no connection if it returns %s it is drawn', (_, isDrawn) => {
  const message = signal('');
  const fixture = TestBed.createComponent(SystemAlertComponent, {
    bindings: [inputBinding('type', () => 'error'), inputBinding('message', message)],
  });
  const element = fixture.nativeElement as HTMLElement;
  const textAfterReturn = (text: string) => {
    message.set(text);
    // Without this tick the event arrives before the new message is drawn, and the component has
    // to wait for the next rendering.
    if (isDrawn) TestBed.tick();
    dispatchEvent(new Event('online'));
    TestBed.tick();
    return element.hidden ? undefined : element.textContent.trim();
  };

  expect(textAfterReturn(`Could not save. ${FailureMessages.NO_CONNECTION}`)).toBe(
    'Could not save.',
  );
  expect(textAfterReturn('Could not save')).toBe('Could not save');
  // What remains is "Error:", which says nothing by itself, so the whole alert is hidden.
  expect(textAfterReturn(`Error: ${FailureMessages.NO_CONNECTION}`)).toBeUndefined();
  // A new message makes the hidden alert visible again.
  expect(textAfterReturn('Another problem')).toBe('Another problem');
});

it('never presses "Try again" itself when the connection returns', () => {
  const onClick = vi.fn();
  const action = { label: FailureMessages.TRY_AGAIN, onClick };
  const snackBar = TestBed.inject(SystemAlertSnackBarService);
  const message = snackBar.open({ type: 'error', message: FailureMessages.NO_CONNECTION, action });
  TestBed.tick();
  dispatchEvent(new Event('online'));
  TestBed.tick();
  expect(onClick).not.toHaveBeenCalled();
  expect(message.isShown()).toBe(true);
  message.dismiss();
});
