import { Component, signal } from '@angular/core';
import { applyEach, form } from '@angular/forms/signals';
import { SlDateSeparatorComponent } from '#ui/date-separator';
import { FormatTimePipe, MINUTE, RelativeTimePipe } from '#ui/time';
import { SlTimeRangeRowComponent, endAfterStart } from '#ui/time-range';
import { createAutoRefresh } from '#app/shared/auto-refresh';
import { RefreshControlsComponent } from '#app/shared/auto-refresh/components';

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
  protected readonly refreshedAt = signal(Date.now() - 12 * MINUTE);
  protected readonly autoRefresh = createAutoRefresh({
    storageKey: 'kitAutoRefresh',
    refresh: () => this.refreshedAt.set(Date.now()),
  });
  protected readonly slots = form(
    signal([
      { startTime: '07:30', endTime: '08:20' },
      { startTime: '13:00', endTime: '12:00' },
    ]),
    path => applyEach(path, slot => endAfterStart(slot)),
  );

  constructor() {
    this.slots().markAsTouched();
  }

  protected remove(index: number): void {
    this.slots().value.update(slots => slots.toSpliced(index, 1));
  }
}
