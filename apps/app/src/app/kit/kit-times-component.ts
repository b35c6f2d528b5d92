/*
 * Shows editable time ranges, a refresh control and date separators. The ranges live in a signal
 * form whose rows can be removed, and the sentence below them reads the first row's start.
 * Refreshing sets refreshedAt to the current time, which updates both the relative time and the
 * separator.
 */
import { Component, signal } from '@angular/core';
import { applyEach, form } from '@angular/forms/signals';
import { SlDateSeparatorComponent } from '#ui/date-separator/sl-date-separator-component.ts';
import { FormatTimePipe } from '#ui/time/format-time-pipe.ts';
import { MINUTE } from '#ui/time/inject-now.ts';
import { RelativeTimePipe } from '#ui/time/relative-time-pipe.ts';
import { SlTimeRangeRowComponent } from '#ui/time-range/sl-time-range-row-component.ts';
import { endAfterStart } from '#ui/time-range/end-after-start.ts';
import { createAutoRefresh } from '#app/shared/auto-refresh/create-auto-refresh.ts';
import { RefreshControlsComponent } from '#app/shared/auto-refresh/components/refresh-controls-component.ts';

@Component({
  selector: 'sl-kit-times',
  imports: [
    FormatTimePipe,
    RefreshControlsComponent,
    RelativeTimePipe,
    SlDateSeparatorComponent,
    SlTimeRangeRowComponent,
  ],
  template: `
    @for (slot of slots; track slot) {
      <sl-time-range-row
        removable
        [range]="slot"
        [removeDisabled]="$count === 1"
        (removed)="remove($index)"
      />
    }
    <p class="body-sm">The day begins at {{ slots().value()[0]!.startTime | formatTime }}.</p>
    <div>
      <sl-refresh-controls [control]="autoRefresh" />
      <span class="body-sm-secondary">Refreshed {{ refreshedAt() | relativeTime }}</span>
    </div>
    <sl-date-separator [timestamp]="refreshedAt()" />
    <sl-date-separator class="title-separator" text="My Programs" />
  `,
  styleUrl: './kit-section.css',
})
export class KitTimesComponent {
  /**
   * Starts twelve minutes in the past, so the relative time has an age to show before the first
   * refresh.
   */
  protected readonly refreshedAt = signal(Date.now() - 12 * MINUTE);
  protected readonly autoRefresh = createAutoRefresh({
    storageKey: 'kitAutoRefresh',
    refresh: () => this.refreshedAt.set(Date.now()),
  });
  /**
   * The second row ends at 12:00, before its 13:00 start, and so breaks the rule that applyEach
   * attaches to each row.
   */
  protected readonly slots = form(
    signal([
      { startTime: '07:30', endTime: '08:20' },
      { startTime: '13:00', endTime: '12:00' },
    ]),
    path => applyEach(path, slot => endAfterStart(slot)),
  );

  constructor() {
    // Forms commonly hold back errors until a field has been touched. Marking the form up front
    // means the invalid second row need not wait for a visit.
    this.slots().markAsTouched();
  }

  /**
   * toSpliced returns a new array, which the signal needs to notice a change; an in-place splice
   * would keep the same reference. The method itself does not guard the last row. The template
   * does so by disabling removal at a count of one, and its slots().value()[0]! relies on that.
   */
  protected remove(index: number): void {
    this.slots().value.update(slots => slots.toSpliced(index, 1));
  }
}
