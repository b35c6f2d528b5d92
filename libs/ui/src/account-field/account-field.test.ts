/*
 * Renders the email, PIN and password fields in one host, and checks both the messages they show
 * and the validity of their forms. The first two are bound to a signal form and the password to a
 * reactive control, so both ways of binding are covered. The backend's checks are mocks and the
 * clock is fake, so each test decides when a pause in typing ends. One test renders the password
 * field alone in order to lock it.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule } from '@angular/forms';
import { FormField, form } from '@angular/forms/signals';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { AccountChecks } from '../source/account-checks.ts';
import { PasswordInputComponent } from './password-input-component.ts';
import { SlEmailComponent } from './sl-email-component.ts';
import { SlPinInputComponent } from './sl-pin-input-component.ts';

@Component({
  imports: [
    FormField,
    PasswordInputComponent,
    ReactiveFormsModule,
    SlEmailComponent,
    SlPinInputComponent,
  ],
  template: `
    <sl-email
      [slUniqueEmail]="'own@home.example'"
      [slUniqueEmailOptions]="{ locallyUsedEmails: ['parent@home.example'] }"
      [formField]="fields.email"
    />
    <sl-pin [unique]="true" [formField]="fields.pin" />
    <sl-password [formControl]="password" />
  `,
})
class HostComponent {
  readonly fields = form(signal({ email: '', pin: '' }));
  readonly password = new FormControl('', { nonNullable: true });
}

const checks = {
  isEmailUnique: vi.fn<AccountChecks['isEmailUnique']>(),
  isPinUnique: vi.fn<AccountChecks['isPinUnique']>(),
};

beforeEach(() => {
  vi.useFakeTimers();
  // By default, the backend finds an email address unused and a PIN taken. The reset also drops
  // the calls and answers of the test before.
  checks.isEmailUnique.mockReset().mockResolvedValue(true);
  checks.isPinUnique.mockReset().mockResolvedValue(false);
  TestBed.configureTestingModule({ providers: [{ provide: AccountChecks, useValue: checks }] });
});
afterEach(() => vi.useRealTimers());

async function render() {
  const fixture = TestBed.createComponent(HostComponent);
  // Lets timers and promises run for the given time and renders afterwards, so what a test reads
  // next is up to date.
  const wait = async (time = 50) => {
    await vi.advanceTimersByTimeAsync(time);
    fixture.detectChanges();
  };
  await wait();
  const element = fixture.nativeElement as HTMLElement;
  return {
    host: fixture.componentInstance,
    wait,
    // Replaces the text and leaves the field, as a user would. Returns the error shown 50 ms
    // later, or undefined if there is no error element.
    enter: async (selector: string, text: string) => {
      const input = element.querySelector<HTMLInputElement>(`${selector} input`)!;
      input.value = text;
      for (const type of ['input', 'blur']) input.dispatchEvent(new Event(type));
      await wait();
      return element.querySelector(`${selector} sl-form-error`)?.textContent.trim();
    },
  };
}

test.each([
  ['sl-email', 'theo@', "Sorry, that's not a real email address"],
  ['sl-email', `${'t'.repeat(40)}@home.example`, 'Email address must be 50 characters or less'],
  ['sl-email', 'parent@home.example', 'Sorry, that email address is already taken'],
  ['sl-email', 'own@home.example', undefined],
  ['sl-pin', '12a', 'The PIN you provided contains invalid characters'],
  ['sl-pin', '2147483648', 'A PIN must be less than 2147483647'],
  ['sl-password', 'maple1!', 'Your password must be at least 8 letters long'],
  ['sl-password', 'mapletree', 'Please use a mix of letters, numbers, and symbols'],
  ['sl-password', 'maple-tree-1', undefined],
])('%s checks "%s" without a call and shows %s', async (selector, text, message) => {
  const { host, wait, enter } = await render();
  expect(await enter(selector, text)).toBe(message);
  // This is longer than the typing pause of 1000 ms, so a check that had been scheduled would have
  // started by now.
  await wait(2000);
  const { email, pin } = host.fields;
  // The fields that the row doesn't touch stay empty, which breaks none of their rules, so the
  // result depends on the tested field alone.
  expect(email().valid() && pin().valid() && host.password.valid).toBe(message === undefined);
  expect(checks.isEmailUnique).not.toHaveBeenCalled();
});

test('the backend checks the text when typing pauses, and the form is invalid until it answers', async () => {
  const { host, wait, enter } = await render();
  await enter('sl-email', 'amara@home.exampl');
  // Together with the 50 ms in `enter`, this stays below 1000 ms. The next text restarts the
  // pause, and the first one is never sent.
  await wait(900);
  // A running check makes the field invalid but shows no message.
  expect(await enter('sl-email', 'amara@home.example')).toBeUndefined();
  expect(host.fields.email().valid()).toBe(false);
  // The first wait covers the typing pause, the second leaves time for the answer and its
  // rendering.
  await wait(1000);
  await wait();
  expect(checks.isEmailUnique.mock.calls).toEqual([['amara@home.example']]);
  expect(host.fields.email().valid()).toBe(true);

  await enter('sl-pin', '4711');
  await wait(1000);
  await wait();
  expect(host.fields.pin().errors()).toMatchObject([{ kind: 'pinTaken' }]);
});

test("a failed check doesn't block the form, and doesn't look like a success", async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  checks.isEmailUnique.mockRejectedValue(new Error('offline'));
  const { host, wait, enter } = await render();
  await enter('sl-email', 'amara@home.example');
  await wait(1000);
  await wait();
  expect(host.fields.email().valid()).toBe(true);
  // A failed check is kept as null, which gives the state NA and therefore no icon.
  expect(document.querySelector('sl-email .done')).toBeNull();
});

test('a press on a locked password starts to edit it', () => {
  const fixture = TestBed.createComponent(PasswordInputComponent);
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  fixture.componentRef.setInput('editMode', true);
  fixture.detectChanges();
  expect(input.readOnly).toBe(true);
  // The click handler sits on the input itself, and works while edit mode and not `readonly` locks
  // the field.
  input.click();
  fixture.detectChanges();
  expect(input.readOnly).toBe(false);
});

test('browsers know what they may fill in', async () => {
  await render();
  const inputs = [
    ...document.querySelectorAll<HTMLInputElement>('sl-email input, sl-password input'),
  ];
  // A name with a dot is a path and is not passed to the browser, so the email field falls back to
  // `email`. The password field has its validation on by default, which makes it a new password.
  expect(inputs.map(({ autocomplete }) => autocomplete)).toEqual(['email', 'new-password']);
});
