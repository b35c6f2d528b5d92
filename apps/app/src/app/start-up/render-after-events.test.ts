/*
 * Checks rendering after events with a real toggle whose owner holds the value and enables a
 * button by it.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { renderAfterEvents } from './render-after-events.ts';

@Component({
  imports: [FormToggleComponent],
  template: `
    <sl-form-toggle [value]="isOn()" (valueChange)="isOn.set($event)" />
    <button [disabled]="!isOn()">Save</button>
  `,
})
class SwitchComponent {
  readonly isOn = signal(false);
}

test('updates buttons before the next press, and undoes a change that is taken back', async () => {
  TestBed.runInInjectionContext(renderAfterEvents);
  const fixture = TestBed.createComponent(SwitchComponent);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const toggle = element.querySelector('input')!;

  toggle.click();
  // The click has already queued the rendering as a microtask, which runs before this await
  // continues.
  await Promise.resolve();
  expect(element.querySelector('button')!.disabled).toBe(false);

  // The toggle hears of this only because true was rendered before. Otherwise false would equal
  // its last rendered value, and it would stay checked.
  fixture.componentInstance.isOn.set(false);
  await fixture.whenStable();
  expect(toggle.checked).toBe(false);
});
