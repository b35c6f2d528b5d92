/*
 * Checks that a toggle group returns to its owner's value when the owner accepts a choice and
 * takes it back immediately, before the next regular rendering.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { ToggleGroupComponent } from './toggle-group-component.ts';

@Component({
  imports: [ToggleGroupComponent],
  template: `<sl-toggle-group
    label="Answer"
    [options]="options"
    [value]="answer()"
    (valueChange)="save($event)"
  />`,
})
class RefusedAnswerComponent {
  readonly options = ['Going', 'Maybe'].map(label => ({ label, value: label }));
  readonly answer = signal<unknown>('Going');

  save(answer: unknown): void {
    this.answer.set(answer);
    // Runs after `choose` has rendered 'Maybe'. Without that rendering, the binding for 'Going'
    // would stay true throughout, and Angular wouldn't check the input again.
    queueMicrotask(() => this.answer.set('Going'));
  }
}

test('reverts a choice that its owner rejects at once', async () => {
  const fixture = TestBed.createComponent(RefusedAnswerComponent);
  fixture.autoDetectChanges();
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const [going, maybe] = element.querySelectorAll('input');
  maybe?.click();
  await fixture.whenStable();
  expect([going?.checked, maybe?.checked]).toEqual([true, false]);
});
