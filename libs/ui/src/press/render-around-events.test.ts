/*
 * Checks that `renderAroundEvents` renders early enough in two cases: when a key or pointer event
 * directly follows typing, and when a change is taken back right after a click. Both depend on
 * timing, so where the tests wait, and where they don't, matters.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { FormTextInputComponent } from '../form/form-text-input-component.ts';
import { FormToggleComponent } from '../toggle/form-toggle-component.ts';
import { renderAroundEvents } from './render-around-events.ts';

@Component({
  imports: [FormTextInputComponent],
  template: `
    <sl-form-text-input [(value)]="name" />
    <button [disabled]="!name()">Save</button>
  `,
})
class GuardedFormComponent {
  readonly name = signal('');
}

test('updates the button of the form before it is pressed', async () => {
  const fixture = TestBed.createComponent(GuardedFormComponent);
  TestBed.runInInjectionContext(renderAroundEvents);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const [input, button] = [element.querySelector('input')!, element.querySelector('button')!];
  const type = (text: string) => {
    input.value = text;
    input.dispatchEvent(new Event('input'));
  };
  // Nothing is awaited from here on, so the button can only be up to date if the events themselves
  // cause the rendering.
  type('Theo');
  input.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  expect(button.disabled).toBe(false);
  type('');
  button.dispatchEvent(new Event('pointerdown', { bubbles: true }));
  expect(button.disabled).toBe(true);
});

@Component({
  imports: [FormToggleComponent],
  template: `<sl-form-toggle [value]="isOn()" (valueChange)="isOn.set($event)" />`,
})
class SwitchComponent {
  readonly isOn = signal(false);
}

test('a control follows when its change is taken back before the next frame', async () => {
  const fixture = TestBed.createComponent(SwitchComponent);
  TestBed.runInInjectionContext(renderAroundEvents);
  await fixture.whenStable();
  const toggle = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  toggle.click();
  // Lets callbacks queued by the click run before the value is taken back. Without a rendering in
  // between, the binding would see false both times and leave the checkbox as the browser set it,
  // checked.
  await Promise.resolve();
  fixture.componentInstance.isOn.set(false);
  await fixture.whenStable();
  expect(toggle.checked).toBe(false);
});
