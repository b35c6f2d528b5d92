/*
 * Shows a heading that depends on the other separators of the same stream. An effect registers the
 * item with the shared service, and `displayText` asks the service whether the item owns its day.
 * Both read the service's signal, so an earlier item that arrives later takes the heading away
 * from the former owner.
 */
import { Component, computed, effect, inject, input, untracked } from '@angular/core';
import { SlTextComponent } from '../text/sl-text-component.ts';
import { DateSeparatorService } from './date-separator-service.ts';

/**
 * The heading of a section in a list. It shows `text` or, for the earliest item of a day, the day
 * of `timestamp`. The class "title-separator" makes it a section title.
 */
@Component({
  selector: 'sl-date-separator',
  imports: [SlTextComponent],
  template: `
    @if (displayText(); as text) {
      <div class="separator">
        <sl-text variant="header-md-secondary">{{ text }}</sl-text>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    .separator {
      display: flex;
      align-items: center;
      gap: 0.75rem;
      padding-block: 1rem 0.5rem;
      text-align: center;
    }
    .separator::before,
    .separator::after {
      content: '';
      flex: 1;
      border-top: 1px solid var(--sl-border);
    }
    sl-text {
      --sl-type-header-md: var(--sl-type-label-md);
    }
    :host(.title-separator) sl-text {
      --sl-type-header-md: var(--sl-type-header-sm);
      --sl-text-muted: var(--sl-text);
    }
  `,
})
export class SlDateSeparatorComponent {
  private readonly separators = inject(DateSeparatorService);

  /** Milliseconds since the epoch. */
  readonly timestamp = input<number>();
  /**
   * Needed where two items can have the same timestamp. Without it their IDs are equal, and both
   * would show the day.
   */
  readonly identifier = input('');
  readonly text = input('');
  readonly streamName = input('');

  private readonly id = computed(() => this.identifier() || String(this.timestamp()));
  protected readonly displayText = computed(
    () =>
      this.text() ||
      this.separators.getSeparatorDate(this.timestamp(), this.id(), this.streamName()),
  );

  constructor() {
    effect(() => {
      const [timestamp, id, streamName] = [this.timestamp(), this.id(), this.streamName()];
      // Registering reads and writes the service's signal. If it were tracked, each registration
      // would run the effects of the other separators again.
      untracked(() => this.separators.initSeparatorItem(timestamp, id, streamName));
    });
  }
}
