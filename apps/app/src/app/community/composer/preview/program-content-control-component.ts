import { Component, inject } from '@angular/core';
import { SlDateTimeOffsetPickerComponent } from '#ui/date/sl-date-time-offset-picker-component.ts';
import { ComposerMessages } from '../composer-messages.ts';
import { PublishOptions } from '../draft/publish-options.ts';
import type { PreviewControlEntry } from './preview-control-entry.ts';

/** Selects the position of new content in its program. */
@Component({
  selector: 'sl-program-content-control',
  imports: [SlDateTimeOffsetPickerComponent],
  template: `<sl-date-time-offset-picker [(value)]="options.programOffset" />`,
})
class ProgramContentControlComponent {
  protected readonly options = inject(PublishOptions);
}

export const PROGRAM_CONTROL: PreviewControlEntry = {
  title: ComposerMessages.PROGRAM_CONTROLS,
  component: ProgramContentControlComponent,
};
