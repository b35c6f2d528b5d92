/*
 * Checks that a long written answer is cut at first and that its button reveals the rest.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { expect, it, vi } from 'vitest';
import { ChallengeResponseCardSchema } from '#generated/challenge';
import { SlResponsePictureComponent } from './sl-response-picture-component.ts';

it('ends a written answer of many short lines with "...More", which shows the rest', async () => {
  // The component creates an observer after rendering. This one never calls back, so the text is
  // fitted to the initial size of 400 by 320.
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe = vi.fn();
      disconnect = vi.fn();
    },
  );
  const body = Array.from({ length: 30 }, (_, line) => `Line ${line + 1}`).join('<br>');
  const response = create(ChallengeResponseCardSchema, { type: 'TEXT', body });
  const fixture = TestBed.createComponent(SlResponsePictureComponent, {
    bindings: [inputBinding('response', () => response)],
  });
  await fixture.whenStable();
  const card = fixture.nativeElement as HTMLElement;
  // Allows no dot between the first line and the button, so the cut itself must not add "..." to
  // the text.
  expect(card.textContent).toMatch(/^\s*Line 1\s[^.]*\d\s+\.\.\.More\s*$/);
  expect(card.textContent).not.toContain('Line 30');

  card.querySelector('button')!.click();
  await fixture.whenStable();
  // Nothing may follow the last line, so the button must be gone too.
  expect(card.textContent).toMatch(/Line 30\s*$/);
});
