import { Directive, computed, inject, input } from '@angular/core';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import type { OverlayConfig } from '#app/shell/overlay/overlay-content.ts';
import type { CardView } from '../card-view.ts';

/**
 * The inputs of every long card. In the composer's preview the hashes are empty, and the card must
 * not make calls.
 */
@Directive()
export abstract class LongCardBase<View extends object> {
  private readonly reports = inject(ContentReportService);

  readonly content = input.required<View>();
  readonly contextHash = input('');
  readonly contentHash = input('');
  readonly disableActions = input(false);

  /** Also true for blocked and deleted content. */
  readonly actionsDisabled = computed(
    () =>
      this.disableActions() ||
      !!(this.content() as CardView).disableActions ||
      !!this.reports.getDeletedReasons(this.contextHash()),
  );

  /**
   * Implemented by cards that change the look of their overlay. They call `hook` with the
   * configuration.
   */
  registerOnOverlayConfig?(hook: (config: OverlayConfig) => void): void;
}
