import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { FailureMessages } from '../failure/failure-messages.ts';
import { SystemAlertComponent } from './system-alert-component.ts';

it('no longer says that there is no connection once it has returned', () => {
  const message = signal('');
  const fixture = TestBed.createComponent(SystemAlertComponent, {
    bindings: [inputBinding('type', () => 'error'), inputBinding('message', message)],
  });
  const element = fixture.nativeElement as HTMLElement;
  const textAfterReturn = (text: string) => {
    message.set(text);
    TestBed.tick();
    dispatchEvent(new Event('online'));
    TestBed.tick();
    return element.hidden ? undefined : element.textContent.trim();
  };

  expect(textAfterReturn(`Could not save. ${FailureMessages.NO_CONNECTION}`)).toBe(
    'Could not save.',
  );
  expect(textAfterReturn('Could not save')).toBe('Could not save');
  expect(textAfterReturn(`Error: ${FailureMessages.NO_CONNECTION}`)).toBeUndefined();
});
