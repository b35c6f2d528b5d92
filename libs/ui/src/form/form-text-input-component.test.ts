/*
 * Renders the text field in small host components and checks how text, hint and errors move
 * between the form, the field and the native input. Two hosts offer the same `value` and `write`,
 * so one test body covers signal forms and reactive forms. The tests wait for `whenStable` before
 * they look at the page, because the text is written to the native input after rendering.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { FormControl, ReactiveFormsModule, Validators } from '@angular/forms';
import { FormField, form, maxLength, required } from '@angular/forms/signals';
import { expect, test, vi } from 'vitest';
import { FormTextInputComponent } from './form-text-input-component.ts';

@Component({
  imports: [FormField, FormTextInputComponent],
  template: `<sl-form-text-input label="Name" hint="In full" [formField]="fields.name" />`,
})
class SignalFormComponent {
  readonly model = signal({ name: 'Theo' });
  readonly fields = form(this.model, path => required(path.name));
  /**
   * Reads the model and not the field, which proves that typed text has reached the caller's data.
   */
  readonly value = () => this.model().name;
  readonly write = (name: string) => this.model.set({ name });
}

@Component({
  imports: [FormTextInputComponent, ReactiveFormsModule],
  template: `<sl-form-text-input label="Name" hint="In full" [formControl]="control" />`,
})
class ReactiveFormComponent {
  /**
   * An empty text gives the error `{ required: true }` here and one of the kind `required` in the
   * signal form. Both lead to the same message.
   */
  readonly control = new FormControl('Theo', control => Validators.required(control));
  readonly value = () => this.control.value;
  readonly write = (name: string) => this.control.setValue(name);
}

test.each([
  ['a signal form', SignalFormComponent],
  ['a reactive form', ReactiveFormComponent],
])('%s and the field hold the same text, and its error shows after leaving', async (_, type) => {
  const fixture = TestBed.createComponent<SignalFormComponent | ReactiveFormComponent>(type);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const input = element.querySelector('input')!;
  // Looks the element up again at each call, since the line below the field changes between hint
  // and error.
  const note = () =>
    element.querySelector(`#${input.getAttribute('aria-describedby')!}`)!.textContent.trim();
  expect(input.value).toBe('Theo');
  expect(input.labels![0]!.textContent).toBe('Name');

  fixture.componentInstance.write('Amara');
  await fixture.whenStable();
  expect(input.value).toBe('Amara');

  // Setting `value` by script fires no event, so the test sends the `input` event itself.
  input.value = '';
  input.dispatchEvent(new Event('input'));
  await fixture.whenStable();
  expect(fixture.componentInstance.value()).toBe('');
  // The error exists already, but it stays hidden until the field is touched.
  expect(note()).toBe('In full');

  input.dispatchEvent(new Event('blur'));
  await fixture.whenStable();
  expect(note()).toBe('This is a required field');
  expect(input.getAttribute('aria-invalid')).toBe('true');
});

@Component({
  imports: [FormField, FormTextInputComponent],
  template: `<sl-form-text-input label="Name" [formField]="fields.name" />`,
})
class LimitedFormComponent {
  /**
   * "Theodora" has 8 characters, 3 more than the limit. The field is untouched, yet this kind of
   * error doesn't wait.
   */
  readonly fields = form(signal({ name: 'Theodora' }), path => maxLength(path.name, 5));
}

test('shows an error at once for a text that is too long from the start', async () => {
  const fixture = TestBed.createComponent(LimitedFormComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  expect(element.textContent).toContain('max length is 5, you have 8');
});

test('ignores an Enter that was pressed elsewhere', async () => {
  const fixture = TestBed.createComponent(FormTextInputComponent);
  const returnPressed = vi.fn();
  fixture.componentInstance.returnPressed.subscribe(returnPressed);
  await fixture.whenStable();
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  for (const type of ['keyup', 'keydown', 'keyup'])
    input.dispatchEvent(new KeyboardEvent(type, { key: 'Enter' }));
  // The first release has no press before it and is ignored. The press and release after it count
  // once.
  expect(returnPressed).toHaveBeenCalledOnce();
});
