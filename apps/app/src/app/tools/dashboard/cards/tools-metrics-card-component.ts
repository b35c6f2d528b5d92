import { DecimalPipe } from '@angular/common';
import { Component, booleanAttribute, computed, input, output } from '@angular/core';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { ToolsMetricData, type ToolsMetric } from '../tools-metric.ts';

/** One figure as a tile. Pressing it opens what it counts. */
@Component({
  selector: 'sl-tools-metrics-card',
  imports: [DecimalPipe, SlIconComponent, SlPressComponent],
  template: `
    <button
      type="button"
      [slPress]="id()"
      [disabled]="disabled() || !moduleEnabled()"
      [class.module-disabled]="!moduleEnabled()"
      [class.zero]="value() === 0"
      (pressed)="pressed.emit()"
    >
      <sl-icon variant="raised-accent" [iconName]="data().icon" [iconColor]="data().color" />
      <b>
        @if (moduleEnabled()) {
          {{ value() | number }}
        }
      </b>
      <span class="lines lines-2">{{ data().label }}</span>
      @if (moduleEnabled() && !disabled()) {
        <sl-icon class="go" iconName="sl-chevron-right" />
      }
    </button>
  `,
  styles: `
    :host {
      display: grid;
      min-width: 0;
    }
    button {
      --sl-icon-size: 20px;
      display: grid;
      grid-template-columns: 1fr auto;
      align-items: center;
      gap: 0.5rem 0.25rem;
      padding: 0.875rem 1rem 0.875rem 1.25rem;
      border-radius: var(--sl-radius-large);
      background: var(--sl-bg-card);
      box-shadow: inset 0 0 0 1px var(--sl-border);
      color: var(--sl-text);
      text-align: left;
    }
    b {
      font: var(--sl-type-header-lg);
      font-variant-numeric: tabular-nums;
    }
    span {
      font: var(--sl-type-label-md);
    }
    .zero b {
      font-weight: 500;
      color: var(--sl-text-disabled);
    }
    .module-disabled {
      color: var(--sl-text-muted);
    }
    .go {
      --sl-icon-size: 16px;
      justify-self: end;
      color: var(--sl-text-muted);
    }
    @media (hover: hover) {
      button:hover:not(:disabled) {
        background: var(--sl-bg-hover);
      }
    }
    @media (width < 960px) {
      button {
        padding: 0.75rem;
      }
      span {
        font: var(--sl-type-label-sm);
      }
    }
    @media (width < 360px) {
      b {
        font: var(--sl-type-header-md);
      }
      .go {
        display: none;
      }
      span {
        grid-column: 1 / -1;
      }
    }
  `,
})
export class ToolsMetricsCardComponent {
  readonly metric = input.required<ToolsMetric>();
  readonly value = input.required<number>();
  /** Names the tile for analytics and tests. */
  readonly id = input.required<string>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly moduleEnabled = input(true, { transform: booleanAttribute });

  readonly pressed = output();

  protected readonly data = computed(() => ToolsMetricData[this.metric()]);
}
