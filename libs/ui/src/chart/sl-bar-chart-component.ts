import {
  Component,
  type ElementRef,
  afterRenderEffect,
  booleanAttribute,
  inject,
  input,
  resource,
  viewChild,
} from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { BreakpointObserver } from '@angular/cdk/layout';
import { SlLoadStatusComponent } from '../load-status/sl-load-status-component.ts';
import { formatCount } from '../text/format-count.ts';
import type { BarChartDataset } from './bar-chart-data.ts';

const BarChartMessages = { LOAD_ERROR: 'The chart could not be drawn' } as const;

/**
 * A stacked bar chart, with its figures in a table for screen readers. Projected content stands
 * above it, beside the legend. The chart library loads with the first chart.
 */
@Component({
  selector: 'sl-bar-chart',
  imports: [SlLoadStatusComponent],
  templateUrl: './sl-bar-chart-component.html',
  styleUrl: './sl-bar-chart-component.css',
  host: { '[class.has-long-legend]': 'data().length > MOST_BESIDE_LEAD' },
})
export class SlBarChartComponent {
  /** Describes the chart for screen readers. */
  readonly caption = input.required<string>();
  readonly labels = input.required<readonly string[]>();
  readonly data = input.required<readonly BarChartDataset[]>();
  readonly legend = input(true, { transform: booleanAttribute });
  readonly format = input(formatCount);
  /**
   * The possible distances between the marks of the value axis, for values such as seconds that
   * aren't counted in tens.
   */
  readonly steps = input<readonly number[]>([]);

  protected readonly messages = BarChartMessages;
  protected readonly MOST_BESIDE_LEAD = 9;
  protected readonly library = resource({ loader: () => import('./draw-bar-chart.ts') });
  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private readonly scheme = toSignal(
    inject(BreakpointObserver).observe('(prefers-color-scheme: dark)'),
  );

  constructor() {
    afterRenderEffect(onCleanup => {
      if (!this.library.hasValue()) return;
      // Colors are computed while drawing, so the chart is drawn again when the scheme changes.
      this.scheme();
      const remove = this.library.value().drawBarChart(this.canvas().nativeElement, {
        labels: this.labels(),
        datasets: this.data(),
        hasLines: this.legend(),
        format: this.format(),
        steps: this.steps(),
      });
      onCleanup(remove);
    });
  }
}
