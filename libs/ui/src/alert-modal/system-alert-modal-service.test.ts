/*
 * Checks through the real service and the rendered dialog which result each way of closing a modal
 * emits. A helper opens a modal and returns a list that fills as `closed` emits, so an empty list
 * means that the modal has given no result yet. Buttons are found by their visible text, as a user
 * would find them. Fake timers move the time limits and the countdown forward without waiting.
 */
import { getDebugNode } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Validators } from '@angular/forms';
import { provideRouter } from '@angular/router';
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import {
  SystemAlertCloseEventType,
  SystemAlertCloseTimeout,
  type SystemAlertModalData,
  SystemAlertModalHangTime,
  SystemAlertModalType,
} from './system-alert-modal-data.ts';
import { SystemAlertModalService } from './system-alert-modal-service.ts';

const { AUTO_DISMISS, CLOSE, CLOSE_ICON, CONFIRM, SECONDARY_CONFIRM } = SystemAlertCloseEventType;

describe('SystemAlertModalService', () => {
  beforeEach(() => {
    vi.useFakeTimers();
    TestBed.configureTestingModule({ providers: [provideRouter([])] });
  });
  afterEach(() => void vi.useRealTimers());

  async function open(data: SystemAlertModalData) {
    const results: unknown[] = [];
    const modal = await TestBed.inject(SystemAlertModalService).open(data);
    modal.closed.subscribe(result => results.push(result));
    // Draws the modal, so that its buttons can be found in the document.
    TestBed.tick();
    return results;
  }
  const buttons = () => Array.from(document.querySelectorAll<HTMLElement>('sl-layer button'));
  const labels = () => buttons().map(({ textContent }) => textContent.trim());
  // Presses the first button with this label. If there is none, the index is -1 and the click
  // throws, which fails the test.
  const press = (label: string) => buttons()[labels().indexOf(label)]!.click();

  it('applies the options of the caller instead of the defaults of its type', async () => {
    // With `disableClose` the close icon, which also reads 'Close', is not among the buttons, so a
    // single label is expected.
    await open({ modalType: SystemAlertModalType.ERROR, disableClose: true });
    expect(labels()).toEqual(['Close']);
    const icon = getDebugNode(document.querySelector('sl-layer sl-icon'))!;
    expect(icon.injector.get(SlIconComponent).iconName()).toBe('warning-o');
    press('Close');

    // No type is given, so the DEFAULT entry applies, and the empty text removes its 'Close'
    // button.
    await open({ disableClose: true, closeBtn: '', confirmActionBtn: 'Update now' });
    expect(labels()).toEqual(['Update now']);
    press('Update now');
  });

  const hangTime = SystemAlertModalHangTime.LONG;
  const closeTimeout = SystemAlertCloseTimeout.LONG;
  // Both limits are 5000 ms, so nothing may happen at 4999. `hangTime` reports AUTO_DISMISS but
  // yields to a button to confirm, whereas `closeTimeout` closes even a question, with undefined
  // as the result.
  it.each<[SystemAlertModalData, unknown[]]>([
    [{ hangTime }, [{ type: AUTO_DISMISS }]],
    [{ hangTime, confirmActionBtn: '' }, [{ type: AUTO_DISMISS }]],
    [{ hangTime, confirmActionBtn: 'Confirm' }, []],
    [{ closeTimeout, confirmActionBtn: 'Confirm' }, [undefined]],
  ])('%j after five seconds: %j', async (data, expected) => {
    const results = await open(data);
    vi.advanceTimersByTime(4999);
    expect(results).toEqual([]);
    vi.advanceTimersByTime(1);
    expect(results).toEqual(expected);
  });

  // Validators hold back the confirming button alone; the other two answer and pass on the empty
  // text.
  it.each([
    ['Save', []],
    ['Later', [{ type: SECONDARY_CONFIRM, inputValue: '' }]],
    ['Close', [{ type: CLOSE, inputValue: '' }]],
  ])('with an invalid text "%s" answers %j', async (label, expected) => {
    const results = await open({
      disableClose: true,
      input: { placeholder: 'Note', validators: [Validators.required] },
      confirmActionBtn: 'Save',
      secondaryConfirmActionBtn: 'Later',
    });
    press(label);
    expect(results).toEqual(expected);
  });

  it('reports the typed text, and distinguishes the close icon from the buttons', async () => {
    const typed = await open({ input: { placeholder: 'Note' }, confirmActionBtn: 'Save' });
    const input = document.querySelector<HTMLInputElement>('sl-layer input')!;
    input.value = 'Left early';
    input.dispatchEvent(new Event('input'));
    const escape = new KeyboardEvent('keydown', { key: 'Escape' });
    // An event made from just a `key` has a `keyCode` of 0, while the CDK recognizes Escape by the
    // code 27.
    Object.defineProperty(escape, 'keyCode', { value: 27 });
    document.body.dispatchEvent(escape);
    // The typed text has switched on `disableClose`, so Escape leaves the modal open.
    expect(typed).toEqual([]);
    press('Save');
    expect(typed).toEqual([{ type: CONFIRM, inputValue: 'Left early' }]);

    // Without its text button, the 'Close' that is left is the icon, whose result has no
    // `inputValue`.
    const left = await open({ closeBtn: '' });
    press('Close');
    expect(left).toEqual([{ type: CLOSE_ICON }]);
  });

  it('counts down and reports the end once', async () => {
    const onTimerEnd = vi.fn();
    await open({ timer: 3, onTimerEnd });
    const shown = [];
    for (let second = 1; second <= 6; second++) {
      // Before step 5, four seconds have passed: three ticks for 2, 1 and 0, and a fourth that
      // reports the end. Steps 5 and 6 prove that it is not reported again.
      expect(onTimerEnd).toHaveBeenCalledTimes(second > 4 ? 1 : 0);
      vi.advanceTimersByTime(1000);
      TestBed.tick();
      shown.push(document.querySelector('.timer')?.textContent);
    }
    expect(shown).toEqual(['2', '1', '0', '0', '0', '0']);
  });
});
