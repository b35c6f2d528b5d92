/*
 * Renders the list of presets with different sources and compares the texts of its buttons.
 * `render` sets up the component and returns helpers that read and press the buttons. The tests
 * cover the built-in ranges, a failed load with a second try, and a range added by the user.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import type { DateRangePresetRecord } from '../date-range/date-preset-utils.ts';
import { DATE_RANGE_PRESETS, type DateRangePresetSource } from '../source/date-range-presets.ts';
import { FormDateRangePresetsComponent } from './form-date-range-presets-component.ts';

/**
 * An empty name makes the label fall back to the dates, and ID 2 has the current day as its end,
 * which gives "today".
 */
const preset = (id: number, name = ''): DateRangePresetRecord => ({
  id,
  name,
  active: true,
  startDate: new Date(2024, 2, 5),
  endDate: new Date(2024, 2, 19),
  endDateIsCurrentDay: id === 2,
  isDefaultPreset: false,
});

/**
 * Without a source nothing is provided for `DATE_RANGE_PRESETS`, so the component uses its
 * built-in ranges.
 */
async function render(source?: DateRangePresetSource, customPresets?: string[]) {
  if (source) {
    TestBed.configureTestingModule({
      providers: [{ provide: DATE_RANGE_PRESETS, useValue: () => Promise.resolve(source) }],
    });
  }
  const fixture = TestBed.createComponent(FormDateRangePresetsComponent);
  fixture.componentRef.setInput('customPresets', customPresets);
  await fixture.whenStable();
  // Looks the buttons up anew on each call, because loading replaces them.
  const buttons = () => [...(fixture.nativeElement as HTMLElement).querySelectorAll('button')];
  return {
    buttons: () => buttons().map(button => button.textContent.trim()),
    press: async (name: string) => {
      buttons()
        .find(button => button.textContent.trim() === name)!
        .click();
      await fixture.whenStable();
    },
  };
}

it('offers all or some of the built-in ranges in their order', async () => {
  // The IDs are in reverse order and one is unknown. The result shows that they only filter the
  // list and don't sort it.
  const { buttons } = await render(undefined, ['last_month', 'yesterday', 'none']);
  expect(buttons()).toEqual(['Yesterday', 'Last 30 Days']);
});

it("reports that the school's ranges could not be loaded, and tries again", async () => {
  // Only the first call fails, so the press on "Try again" gets the three presets.
  const load = vi
    .fn<DateRangePresetSource['load']>()
    .mockRejectedValueOnce(new Error())
    .mockResolvedValue([preset(1), preset(2), preset(3, 'Q1')]);
  const { buttons, press } = await render({ load });
  expect(buttons()).toEqual(['Try again']);
  await press('Try again');
  expect(buttons()).toEqual(['Mar 5, 2024 - Mar 19, 2024', 'Mar 5, 2024 - today', 'Q1']);
});

it('shows a range that was just added', async () => {
  const presets = [preset(3, 'Q1')];
  const add = () => {
    presets.push(preset(4, 'Q2'));
    return Promise.resolve(presets[1]);
  };
  // `load` returns a copy. Otherwise `push` would also change the array that the component already
  // holds, and the test could pass without a reload.
  const { buttons, press } = await render({ load: () => Promise.resolve([...presets]), add });
  await press('Add custom range');
  expect(buttons()).toEqual(['Q1', 'Q2', 'Add custom range']);
});
