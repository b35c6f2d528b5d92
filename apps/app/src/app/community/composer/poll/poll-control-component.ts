/*
 * Edits `closeOnDate`, `showResults` and `closed` in the shared poll draft and keeps no copy of
 * them. The date picker is hidden while the poll is closed. The button that closes or reopens the
 * poll appears only if the draft has a content hash, so a new poll cannot be closed before it is
 * published.
 */
import { Component, computed, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlDateTimePickerComponent } from '#ui/date/sl-date-time-picker-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { ComposerDraft } from '../draft/composer-draft.ts';
import type { PollDraft } from './poll-draft.ts';

/**
 * The settings for the end of a poll and for the visibility of its results. They are part of the
 * draft.
 */
@Component({
  selector: 'sl-poll-control',
  imports: [FormField, FormToggleComponent, SlBtnComponent, SlDateTimePickerComponent],
  template: `
    @if (!draft.value().closed) {
      <sl-date-time-picker
        canReset
        dateOnly
        hasCustomHeader
        [datePlaceholder]="messages.CLOSE_DATE"
        [value]="closeOnDate()"
        (valueChange)="onCloseOnDateChange($event)"
      />
    }
    <sl-form-toggle
      [label]="messages.SHOW_RESULTS"
      [secondaryLabel]="messages.SHOW_RESULTS_HINT"
      [formField]="draft.fields.showResults"
    />
    @if (draft.contentHash) {
      <sl-btn variant="outlined" (pressed)="clickCloseNow()">
        {{ draft.value().closed ? messages.REOPEN_POLL : messages.CLOSE_POLL }}
      </sl-btn>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 1.25rem;
    }
  `,
})
export class PollControlComponent {
  protected readonly draft = inject<ComposerDraft<PollDraft>>(ComposerDraft);
  protected readonly messages = ComposerMessages;
  /**
   * The draft stores milliseconds, but the picker needs a `Date`. Null means no end date on both
   * sides, and `onCloseOnDateChange` converts in the other direction.
   */
  protected readonly closeOnDate = computed(() => {
    const { closeOnDate } = this.draft.value();
    return closeOnDate ? new Date(closeOnDate) : null;
  });

  protected onCloseOnDateChange(date: Date | null): void {
    this.draft.patch({ closeOnDate: date?.getTime() ?? null });
  }

  /** Reopening a poll also removes its end date. */
  protected clickCloseNow(): void {
    // Closing patches `closed` alone and leaves an end date in the draft, while the picker for it
    // disappears.
    const closed = !this.draft.value().closed;
    this.draft.patch(closed ? { closed } : { closed, closeOnDate: null });
  }
}
