import { Component, computed, input, output } from '@angular/core';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { PmMessages } from '../points-messages.ts';

const USUAL_POINTS = [0, 5, 10, 25, 50, 100];

/** Selects the points for taking part in a poll, an event or a challenge. */
@Component({
  selector: 'sl-points-selector',
  imports: [ToggleGroupComponent],
  template: `
    <span aria-hidden="true">{{ title() }}</span>
    <sl-toggle-group
      [label]="title()"
      [options]="options()"
      [value]="selectedPoints()"
      (valueChange)="pointsClick.emit($any($event))"
    />
  `,
  styles: `
    :host {
      display: grid;
      justify-items: start;
      gap: 0.5rem;
    }
    span {
      font: var(--sl-type-label-sm);
    }
  `,
  host: { '[attr.title]': 'null' },
})
export class PointsSelectorComponent {
  readonly title = input.required<string>();
  readonly selectedPoints = input(0);
  readonly pointsClick = output<number>();

  /** Existing content may have a number of points that isn't among the options. */
  protected readonly options = computed(() =>
    [...new Set([...USUAL_POINTS, this.selectedPoints()])]
      .sort((a, b) => a - b)
      .map(value => ({ value, label: value ? String(value) : PmMessages.NO_POINTS })),
  );
}
