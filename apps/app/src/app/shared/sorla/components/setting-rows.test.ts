/*
 * Runs the number, toggle and select rows against a real store, with a mocked `SettingService`
 * that records what would be saved. Fake timers drive the typing pause and the delayed refusals,
 * so each test moves the clock itself. `showNumber` and `showToggle` render a row and hand out its
 * native input, through which the tests act like a user.
 */
import { type Binding, inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideState, provideStore } from '@ngrx/store';
import { Subject } from 'rxjs';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { SorlaMinimal } from '#domain/sorla/sorla-minimal.ts';
import { KeyValueStore } from '#platform/storage/key-value-store.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { RunningSaves } from '#ui/failure/running-saves.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import { SettingService } from '../setting-service.ts';
import { SettingNumberTextboxComponent } from './setting-number-textbox-component.ts';
import { SettingSelectComponent } from './setting-select-component.ts';
import { SettingToggleComponent } from './setting-toggle-component.ts';

const updateSetting = vi.fn<SettingService['updateSetting']>();

beforeEach(async () => {
  vi.useFakeTimers();
  // Resetting also drops the implementation, so the rejecting one of the refusal test can't reach
  // later tests.
  updateSetting.mockReset().mockResolvedValue();
  TestBed.configureTestingModule({
    providers: [
      provideStore(),
      provideState(sorlaFeature),
      { provide: KeyValueStore, useValue: { set: () => Promise.resolve() } },
      { provide: SettingService, useValue: { updateSetting } },
    ],
  });
  // The stored values that the rows start from: 5 in the number field, and off for the switch.
  const sorla = { hash: 'maple', settings: { PASS_MAX_PASSES: 5, PASS_ALLOW_NOTE: false } };
  await TestBed.inject(SorlaFacade).setSorlaSettings(sorla as unknown as SorlaMinimal);
});
afterEach(() => void vi.useRealTimers());

/**
 * The given inputs are spread after the defaults, so a test can override any of them.
 */
function showNumber(inputs: Record<string, unknown> = {}) {
  const fixture = TestBed.createComponent(SettingNumberTextboxComponent, {
    bindings: Object.entries({ setting: 'PASS_MAX_PASSES', label: 'Maximum', ...inputs }).map(
      ([name, value]) => inputBinding(name, () => value),
    ),
  });
  fixture.detectChanges();
  const input = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  const type = (value: string) => {
    input.value = value;
    // A dispatched event doesn't bubble by default, but the row listens on the element around the
    // native input.
    input.dispatchEvent(new Event('input', { bubbles: true }));
  };
  return { fixture, input, type };
}

it('saves a number when the user stops typing, unless it is invalid', () => {
  const { input, type } = showNumber();
  expect(input.value).toBe('5');
  expect(input.labels![0]!.textContent).toBe('Maximum');

  // No time passes between these, so only the last one is judged: 120 is above the default maximum
  // of 99. That 1 and 12 would be valid doesn't matter.
  for (const value of ['1', '12', '120']) type(value);
  vi.advanceTimersByTime(300);
  // An empty field is refused too, because `required` is true by default.
  type('');
  vi.advanceTimersByTime(300);
  expect(updateSetting).not.toHaveBeenCalled();

  type('0');
  // Pins the length of the pause: nothing at 299 ms, the save at 300. It also shows that 0 counts
  // as a number, not as empty.
  vi.advanceTimersByTime(299);
  expect(updateSetting).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1);
  expect(updateSetting.mock.calls).toEqual([['PASS_MAX_PASSES', 0]]);
});

// Both values would be refused with the default inputs.
it.each([
  [{ required: false }, '', 0],
  [{ noCap: true }, '1000', 1000],
])('with %j saves "%s" as %d', (inputs, typed, saved) => {
  showNumber(inputs).type(typed);
  vi.advanceTimersByTime(300);
  expect(updateSetting).toHaveBeenCalledWith('PASS_MAX_PASSES', saved);
});

it('counts a typed number as being saved until that is done', async () => {
  const saves = TestBed.inject(RunningSaves);
  const { type } = showNumber();
  type('7');
  // A second key within the same pause joins the entry that the first one made in `RunningSaves`.
  type('8');
  expect(saves.hasAny()).toBe(true);
  // The async variant lets promises settle as well, which is needed because the entry ends with a
  // promise and not with the timer itself.
  await vi.advanceTimersByTimeAsync(300);
  expect(saves.hasAny()).toBe(false);
  // Typing after a finished save has to be counted anew.
  type('9');
  expect(saves.hasAny()).toBe(true);
});

it('saves the pending number when the user leaves mid-edit', () => {
  const { fixture, type } = showNumber();
  type('7');
  // The clock isn't moved here: destroying the component completes the typing stream, and
  // `debounceTime` then emits what it still holds.
  fixture.destroy();
  expect(updateSetting).toHaveBeenCalledWith('PASS_MAX_PASSES', 7);
});

function showToggle(...bindings: Binding[]) {
  const fixture = TestBed.createComponent(SettingToggleComponent, {
    bindings: [
      inputBinding('setting', () => 'PASS_ALLOW_NOTE'),
      inputBinding('label', () => 'Notes'),
      ...bindings,
    ],
  });
  fixture.detectChanges();
  return { fixture, toggle: (fixture.nativeElement as HTMLElement).querySelector('input')! };
}

it('asks for confirmation if configured, and does not switch without it', async () => {
  const answer = new Subject<undefined>();
  // Only `open` is replaced, so the component's call of `confirm` still runs the real method.
  vi.spyOn(TestBed.inject(SystemAlertModalService), 'open').mockResolvedValue({
    closed: answer,
  } as never);
  const { fixture, toggle } = showToggle(inputBinding('showWarning', () => 'onEnable'));
  toggle.click();
  fixture.detectChanges();
  // Lets the pending promises settle before the answer is sent, since a `Subject` doesn't repeat a
  // value for those who subscribe later.
  await vi.advanceTimersByTimeAsync(0);
  answer.next(undefined);
  await vi.advanceTimersByTimeAsync(0);
  fixture.detectChanges();
  expect(toggle.checked).toBe(false);
  expect(updateSetting).not.toHaveBeenCalled();
});

it('switches back if the change is refused, and does not emit it', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  // Refuses only after 100 ms, which leaves time to see the switch in its new position before it
  // goes back.
  updateSetting.mockImplementation(
    () => new Promise((_, reject) => setTimeout(() => reject(new Error('No')), 100)),
  );
  const changed = vi.fn();
  const { fixture, toggle } = showToggle(outputBinding('valueChange', changed));
  toggle.click();
  fixture.detectChanges();
  expect(toggle.checked).toBe(true);

  await vi.advanceTimersByTimeAsync(100);
  fixture.detectChanges();
  expect(toggle.checked).toBe(false);
  // Searches the whole page, as the message isn't part of the row's own template.
  expect(document.body.textContent).toContain('not be saved');
  expect(changed).not.toHaveBeenCalled();
});

it('shows a stored false in a select', () => {
  const options = [
    { label: 'Allowed', value: true },
    { label: 'Not allowed', value: false },
  ];
  const fixture = TestBed.createComponent(SettingSelectComponent, {
    bindings: Object.entries({ setting: 'PASS_ALLOW_NOTE', label: 'Notes', options }).map(
      ([name, value]) => inputBinding(name, () => value),
    ),
  });
  fixture.detectChanges();
  // A stored `false` must select its option instead of being taken for a missing value.
  expect((fixture.nativeElement as HTMLElement).textContent).toContain('Not allowed');
});
