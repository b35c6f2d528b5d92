import { Component, input } from '@angular/core';
import { StudentScheduleTableComponent } from '#app/school/schedules/components/student-schedule-table-component.ts';

/** The schedule tab of a profile. */
@Component({
  selector: 'sl-pvp-schedule',
  imports: [StudentScheduleTableComponent],
  template: `
    @if (hash(); as hash) {
      <sl-student-schedule-table [hash]="hash" />
    }
  `,
  styles: `
    :host {
      min-width: 0;
    }
  `,
})
export class PvpScheduleComponent {
  /** Set by the route. */
  readonly hash = input<string>();
}
