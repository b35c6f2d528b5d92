/*
 * Connects a labelled toggle group to a two-way value, so that a signal form can bind to it like
 * to a native field. The group shows the current value, and each change it reports is written back
 * to the model.
 */
import { Component, input, model } from '@angular/core';
import type { FormValueControl } from '@angular/forms/signals';
import type { Banner_HeadlineOptions_Align as Align } from '#generated/banner';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { ALIGNMENTS } from './banner-admin-service.ts';

/** Selects the text alignment of a headline. */
@Component({
  selector: 'sl-alignment-selector',
  imports: [ToggleGroupComponent],
  template: `
    <sl-toggle-group
      [label]="label()"
      [options]="alignments"
      [value]="value()"
      (valueChange)="value.set($any($event))"
    />
  `,
})
export class SlAlignmentSelectorComponent implements FormValueControl<Align> {
  /**
   * Starts with the first entry of ALIGNMENTS, so that list must not be empty.
   */
  readonly value = model<Align>(ALIGNMENTS[0]!.value);
  readonly label = input.required<string>();

  protected readonly alignments = ALIGNMENTS;
}
