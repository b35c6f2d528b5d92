/*
 * Shows the assigner's fields for a check-in and supplies their values as the payload. The draft
 * comes from the assigner service and is edited through a signal form. The constructor registers a
 * function that combines the form's state with the chosen item, so the payload follows changes in
 * either of them.
 */
import { Component, computed, inject } from '@angular/core';
import { FormField, form, maxLength } from '@angular/forms/signals';
import type { CheckinAssignPayload } from '#app/school/checkin/checkin-selector.ts';
import { SelectionAssignerService } from '#app/shared/selection-assigner/selection-assigner-service.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { CheckinAssignLabels as Labels } from './checkin-assign-labels.ts';

/**
 * The fields for the note of a check-in and, if the reason allows check-outs, for the direction.
 */
@Component({
  selector: 'sl-sa-checkin',
  imports: [FormField, FormTextInputComponent, ToggleGroupComponent],
  template: `
    @if (allowsCheckout()) {
      <sl-toggle-group
        [label]="labels.DIRECTION"
        [options]="directions"
        [formField]="details.type"
      />
    }
    <sl-form-text-input [label]="labels.NOTE_LABEL" [formField]="details.note" />
  `,
  styles: `
    :host {
      display: grid;
      gap: 1.125rem;
    }
    sl-toggle-group {
      justify-self: start;
    }
  `,
})
export class SaCheckinComponent {
  private readonly assigner = inject(SelectionAssignerService);

  protected readonly labels = Labels;
  protected readonly directions = [
    { label: Labels.CHECK_IN, value: 'checkin' },
    { label: Labels.CHECK_OUT, value: 'checkout' },
  ];
  /**
   * Wraps the kept draft in a form. A note of 180 characters is valid; with 181 the form becomes
   * invalid and there is no payload.
   */
  protected readonly details = form(
    this.assigner.keepDraft<CheckinAssignPayload>({ type: 'checkin', note: '' }),
    path => maxLength(path.note, 180),
  );
  /**
   * Items of the flex activity tab have no allowCheckout at all, hence the test with "in" before
   * the property is read. With no item chosen the result is false too.
   */
  protected readonly allowsCheckout = computed(() => {
    const item = this.assigner.chosenItem();
    return !!item && 'allowCheckout' in item && !!item.allowCheckout;
  });

  constructor() {
    this.assigner.setPayload((): CheckinAssignPayload | undefined => {
      // An undefined payload stands for input that can't be used yet.
      if (!this.details().valid()) return undefined;
      const { type, note } = this.details().value();
      // The draft keeps its direction while the toggle is hidden. If a user picks checkout and
      // then switches to a reason without check-outs, the draft still says checkout, but the
      // payload says checkin.
      return { type: this.allowsCheckout() ? type : 'checkin', note };
    });
  }
}
