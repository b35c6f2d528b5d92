import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { SlPressComponent } from './sl-press-component.ts';

@Component({
  imports: [SlPressComponent],
  template: `
    <button slPress (pressed)="pressed('Next')">Next</button>
    <button slPress (pressed)="pressed('Assign')">Assign</button>
  `,
})
class PageComponent {
  readonly pressed = vi.fn();
}

const tap = (clientX: number) => ({ pointerType: 'touch', detail: 1, clientX });

it.each([
  ['a double click', [{ detail: 1 }, { detail: 2 }], ['Next']],
  ['two clicks', [{ detail: 1 }, { detail: 1 }], ['Next', 'Assign']],
  ['a double tap', [tap(100), tap(108)], ['Next']],
  ['taps side by side', [tap(200), tap(260)], ['Next', 'Assign']],
])('distinguishes %s from other presses', async (_name, [first, second], expected) => {
  const fixture = TestBed.createComponent(PageComponent);
  await fixture.whenStable();
  const [next, assign] = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
  next!.dispatchEvent(new PointerEvent('click', first));
  assign!.dispatchEvent(new PointerEvent('click', second));
  expect(fixture.componentInstance.pressed.mock.calls.flat()).toEqual(expected);
});
