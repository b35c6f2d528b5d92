import { Component, input } from '@angular/core';
import type { FlexTimeActivity } from '#generated/flex_time';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { AdditionalTeachersPipe } from './additional-teachers-pipe.ts';

const ACTIVITY_TEACHERS = (names: string) => `Activity teachers:\n${names}`;

/** Shows whether an activity has one teacher or several, and names them in a tooltip. */
@Component({
  selector: 'sl-ftm-teachers-icon',
  imports: [AdditionalTeachersPipe, SlIconComponent],
  template: `
    @if (activity() | additionalTeachers; as names) {
      <span role="img" [title]="title(names)"><sl-icon iconName="sl-group-menu" /></span>
    } @else {
      <sl-icon iconName="sl-person" />
    }
  `,
  styles: `
    :host {
      color: var(--sl-text-muted);
    }
  `,
})
export class FtmTeachersIconComponent {
  readonly activity = input<FlexTimeActivity>();

  protected readonly title = ACTIVITY_TEACHERS;
}
