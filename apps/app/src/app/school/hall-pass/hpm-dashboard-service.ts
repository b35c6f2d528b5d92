/*
 * Turns a stream of passes into the sorted list and the type counts of the dashboard. The search
 * text and `showMine` go to the stream as its filter, so they affect both list and counts. The
 * chosen type is applied here afterwards and narrows the list alone, which keeps the counts of the
 * other types visible.
 */
import { Service, computed, debounced, effect, inject, resource, signal } from '@angular/core';
import { injectNow } from '#ui/time';
import type { GrpcError } from '#wire/client';
import { HallPassService } from './hall-pass-service.ts';
import { mapHallPassToDashboardItem } from './pass-status.ts';

/** What the dashboard shows; it lives as long as the dashboard. */
@Service({ autoProvided: false })
export class HpmDashboardService {
  private readonly hallPassService = inject(HallPassService);
  private readonly stream = this.hallPassService.streamPasses();

  readonly query = signal('');
  readonly showMine = signal(false);
  readonly typeId = signal<number | undefined>(undefined);

  readonly timeTicker = injectNow();

  /**
   * Reads the ticker, so statuses and their order follow the time even if no new data comes in.
   * Passes of equal priority keep the order of the stream.
   */
  private readonly allPasses = computed(() =>
    this.stream
      .entries()
      .map(({ item }) => mapHallPassToDashboardItem(item, this.timeTicker()))
      .toSorted((a, b) => a.status.priority - b.status.priority),
  );
  readonly passes = computed(() => {
    const wanted = this.typeId();
    return this.allPasses().filter(({ typeId }) => wanted === undefined || typeId === wanted);
  });

  /**
   * Reading the value of a failed resource throws, which is why `typeCounts` asks `hasValue`
   * first.
   */
  private readonly types = resource({ loader: () => this.hallPassService.listTypes() });
  /** The pass types, each with the number of its passes. */
  readonly typeCounts = computed(() =>
    (this.types.hasValue() ? this.types.value() : []).map(type => ({
      type,
      count: this.allPasses().filter(({ typeId }) => typeId === type.id).length,
    })),
  );

  readonly isDone = this.stream.frontExhausted;
  readonly error = computed(
    () => this.stream.error() ?? (this.types.error() as GrpcError | undefined),
  );

  constructor() {
    // The search waits for a pause of 300 ms in typing, while `showMine` takes effect without that
    // delay.
    const query = debounced(this.query, 300);
    effect(() => {
      this.stream.updateFilter({ query: query.value(), show_mine: this.showMine() });
    });
    // The tiles count all passes, so the list is read to its end.
    effect(() => {
      // Runs again whenever loading stops, and so asks for one part after another.
      if (!this.stream.isFrontLoading()) this.stream.seekFront();
    });
  }

  retry(): void {
    // `error` can come from the stream or from the types, so both are loaded again.
    this.stream.restart();
    this.types.reload();
  }
}
