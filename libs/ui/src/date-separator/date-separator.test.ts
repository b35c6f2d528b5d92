/*
 * Renders one list and two single separators that share the service, then changes the times to see
 * the heading move. Separators register in effects after they are created, so the texts count only
 * once the fixture is stable.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { SlDateSeparatorComponent } from './sl-date-separator-component.ts';

const at = (hour: number, year = 2024) => new Date(year, 2, 5, hour).getTime();

@Component({
  imports: [SlDateSeparatorComponent],
  template: `
    @for (time of times(); track time) {
      <sl-date-separator streamName="history" [timestamp]="time" />
    }
    <sl-date-separator streamName="other" [timestamp]="times()[0]" />
    <sl-date-separator text="Upcoming" [timestamp]="0" />
  `,
})
class HistoryComponent {
  readonly times = signal([at(11), at(10), 0]);
}

it('shows each day once per list, at its earliest item', async () => {
  const fixture = TestBed.createComponent(HistoryComponent);
  const shown = async () => {
    await fixture.whenStable();
    return [...(fixture.nativeElement as HTMLElement).children].map(row => row.textContent.trim());
  };
  // 10:00 is earlier than 11:00 and owns the day, while 0 counts as no time. The stream "other"
  // knows only 11:00, so that shows its day too.
  expect(await shown()).toEqual(['', 'Tue, Mar 05', '', 'Tue, Mar 05', 'Upcoming']);

  // March 5 was a Tuesday in 2019 too.
  fixture.componentInstance.times.set([at(11), at(10), at(9), at(9, 2019)]);
  expect((await shown()).slice(0, 4)).toEqual(['', '', 'Tue, Mar 05', 'Tue, Mar 05']);
});
