/*
 * Opens dialogs through the real overlay host and operates them through the DOM, as a user would.
 * `open` returns an array that fills up when the dialog closes, so a test presses a button and
 * then checks what arrived. The table covers the answer of each listed button; the other tests
 * cover the initial focus and the typed confirmation.
 */
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { beforeEach, describe, expect, it } from 'vitest';
import { OverlayHost } from '../layer/overlay-host.ts';
import { SlCancelConfirmDialogComponent } from './sl-cancel-confirm-dialog-component.ts';
import { SlConfirmationDialogComponent } from './sl-confirmation-dialog-component.ts';
import { SlKeepDiscardDialogComponent } from './sl-keep-discard-dialog-component.ts';
import { SlRemoveProgramConfirmDialogComponent } from './sl-remove-program-confirm-dialog-component.ts';
import {
  ValidationErrorDialogComponent,
  ValidationErrorDialogResult,
} from './validation-error-dialog-component.ts';

describe('dialogs', () => {
  // Vitest runs a returned function as cleanup, so `void` drops the return value.
  beforeEach(() => void TestBed.configureTestingModule({ providers: [provideRouter([])] }));

  function open(component: Type<unknown>, data?: unknown) {
    const results: unknown[] = [];
    TestBed.inject(OverlayHost)
      .openDialog(component, { data })
      .closed.subscribe(result => results.push(result));
    // Renders the dialog, so that its buttons exist when `press` looks for them.
    TestBed.tick();
    return results;
  }
  function press(label: string): void {
    const buttons = Array.from(document.querySelectorAll<HTMLElement>('sl-layer button'));
    // Matches the whole trimmed label. If no button has it, the click throws and the test fails.
    buttons.find(({ textContent }) => textContent.trim() === label)!.click();
  }
  function type(text: string): void {
    const input = document.querySelector<HTMLInputElement>('sl-layer input')!;
    input.value = text;
    // Setting the value in code fires no event, so the component wouldn't notice the text without
    // this.
    input.dispatchEvent(new Event('input'));
    TestBed.tick();
  }

  const archive = { text: { description: 'Archive this person?', deleteBtn: 'Archive' } };
  const blocked = { title: 'Blocked', message: 'Theo' };
  it.each<[Type<unknown>, unknown, string, unknown]>([
    [SlCancelConfirmDialogComponent, { text: 'Sure?' }, 'Confirm', true],
    [SlCancelConfirmDialogComponent, { text: 'Sure?' }, 'Cancel', false],
    [SlCancelConfirmDialogComponent, { text: 'Sure?' }, 'Close', false],
    [SlConfirmationDialogComponent, archive, 'Archive', { confirmed: true }],
    [SlConfirmationDialogComponent, archive, 'Cancel', { cancelled: true }],
    [SlConfirmationDialogComponent, null, 'Confirm', { confirmed: true }],
    [SlKeepDiscardDialogComponent, null, 'Discard', 'discard'],
    [SlKeepDiscardDialogComponent, null, 'Close', undefined],
    [ValidationErrorDialogComponent, blocked, 'Skip', ValidationErrorDialogResult.SKIP_BLOCKED],
    [ValidationErrorDialogComponent, blocked, 'Close', ValidationErrorDialogResult.DONT_CHECK_IN],
    [SlRemoveProgramConfirmDialogComponent, { titleLocaleValue: 'Banner' }, 'Delete', true],
  ])('%o %j: "%s" answers %j', (component, data, label, result) => {
    const results = open(component, data);
    press(label);
    // Comparing the whole array also proves that the dialog closed exactly once. For an undefined
    // answer, `[undefined]` still differs from the empty array of a dialog that stayed open.
    expect(results).toEqual([result]);
  });

  it.each([
    [false, 'Keep as draft'],
    [true, 'Close'],
  ])('never starts on "Discard": with disableSaveButton %s on "%s"', (isDisabled, label) => {
    const layer = TestBed.inject(OverlayHost).openDialog(SlKeepDiscardDialogComponent);
    // The input is set before the tick, so the query below sees the button that is marked for this
    // state.
    layer.componentRef!.setInput('disableSaveButton', isDisabled);
    TestBed.tick();
    expect(document.querySelector('[cdkFocusInitial]')!.textContent.trim()).toBe(label);
  });

  it('deletes only after the exact name was typed, and shows the name as text', () => {
    const matchString = 'Theo <b>Lindqvist</b>';
    const results = open(SlRemoveProgramConfirmDialogComponent, { matchString });
    const heading = document.querySelector('sl-layer h1')!;
    // Had the name been parsed as HTML, its tags would be missing from the text content.
    expect(heading.textContent).toContain(matchString);
    expect(document.querySelector('sl-layer')!.getAttribute('aria-labelledby')).toBe(heading.id);

    // Neither an empty field nor a different case may count as a match, and the dialog has to stay
    // open for the next attempt.
    for (const text of ['', matchString.toLowerCase()]) {
      type(text);
      press('Delete');
      expect(results).toEqual([]);
    }
    type(matchString);
    press('Delete');
    expect(results).toEqual([true]);
  });
});
