/*
 * Asks for a day and one of its flex periods, and closes with the chosen period. The date drives
 * everything else: changing it loads that day's periods, which give the options and the
 * preselected ID, and the ID is looked up among them again to get the period. The dialog registers
 * nobody itself; its opener does that with the period it gets back.
 */
import { Component, computed, inject, linkedSignal, resource, signal } from '@angular/core';
import { FlexTimePeriodsService } from '#app/school/flex-time/flex-time-periods-service.ts';
import type { FlexTimePeriod } from '#generated/flex_time';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MODAL_OVERLAY_DATA, ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { PeriodSelectorMessages } from './period-selector-messages.ts';

/**
 * What the opener passes in through `MODAL_OVERLAY_DATA`.
 */
export interface PeriodSelectorData {
  readonly modalTitle: string;
  readonly message?: string;
}

/** Lets the teacher choose one of a day's flex periods. Closes with CREATE and the period. */
@Component({
  selector: 'sl-ftm-period-selector-modal',
  imports: [
    FormDateComponent,
    FormSelectComponent,
    SlBtnComponent,
    SlLoadStatusComponent,
    SlOverlayPrimaryComponent,
  ],
  template: `
    <sl-overlay-primary size="auto" [overlayTitle]="data.modalTitle">
      @if (data.message) {
        <p class="body-sm">{{ data.message }}</p>
      }
      <div>
        <sl-form-date [minDate]="today" [value]="date()" (dateChanged)="date.set($event)" />
        <sl-form-select
          [placeholder]="messages.PERIOD"
          [options]="options()"
          [loading]="periods.isLoading()"
          [disabled]="periods.isLoading()"
          [(value)]="periodId"
        />
      </div>
      <!-- The select itself shows that the periods are loading. -->
      <sl-load-status failureOnly [source]="periods" [failed]="messages.FETCH_ERROR" />
      <ng-template #overlayFooter>
        <sl-btn variant="text" (pressed)="cancel()">{{ messages.CANCEL }}</sl-btn>
        <sl-btn [disabled]="!period()" (pressed)="submit()">{{ messages.REGISTER }}</sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    p {
      margin-bottom: 1rem;
      color: var(--sl-text-muted);
    }
    div {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(13rem, 100%), 1fr));
      gap: 0.75rem;
      margin-bottom: 0.75rem;
    }
  `,
})
export class FtmPeriodSelectorModalComponent {
  private readonly service = inject(FlexTimePeriodsService);
  /**
   * The type argument is what `submit` has to pass when it closes the dialog.
   */
  private readonly overlay =
    inject<ModalOverlayRef<{ readonly period: FlexTimePeriod }>>(ModalOverlayRef);
  /**
   * The cast isn't checked against what was passed, so the opener should declare its data as
   * `PeriodSelectorData`.
   */
  protected readonly data = inject(MODAL_OVERLAY_DATA) as PeriodSelectorData;
  protected readonly messages = PeriodSelectorMessages;

  /**
   * Both the earliest date and the first one chosen, so the dialog opens with today's periods.
   */
  protected readonly today = new Date();
  protected readonly date = signal(this.today);
  /**
   * Runs again whenever `date` changes. An answer for a day that is no longer chosen is discarded.
   */
  protected readonly periods = resource({
    params: () => this.date(),
    // The range starts and ends on the same day, so it covers just that one.
    loader: ({ params: day }) => this.service.fetchAll(day, day),
  });
  /**
   * `value()` throws after a failed load, hence the check first. While loading or after a failure
   * the list is empty, so there are no options and nothing can be submitted.
   */
  private readonly loaded = computed(() => (this.periods.hasValue() ? this.periods.value() : []));
  protected readonly options = computed(() => this.service.formatPeriodsOptions(this.loaded()));
  /** The running period is selected first. */
  protected readonly periodId = linkedSignal(
    (): number | null => this.service.getCurrentlyInProgressPeriod(this.loaded())?.id ?? null,
  );
  /**
   * Searches only the loaded periods, so an ID from another day gives undefined, as null does. The
   * register button is disabled then.
   */
  protected readonly period = computed(() =>
    this.loaded().find(({ id }) => id === this.periodId()),
  );

  protected cancel(): void {
    // Passes no period, which the opener takes as cancelling.
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }

  protected submit(): void {
    // The button that calls this is disabled without a period, so the assertion holds.
    this.overlay.close(ModalOverlayActionType.CREATE, { period: this.period()! });
  }
}
