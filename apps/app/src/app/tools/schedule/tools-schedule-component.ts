/*
 * Hands the signed-in person's hash to the schedule table and renders nothing while there is no
 * hash. The page's padding shrinks below a width of 960 pixels.
 */
import { Component, inject } from '@angular/core';
import { StudentScheduleTableComponent } from '#app/school/schedules/components/student-schedule-table-component.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';

/** The schedule of the signed-in person. */
@Component({
  selector: 'sl-tools-schedule',
  imports: [StudentScheduleTableComponent],
  template: `
    @if (ownHash(); as hash) {
      <sl-student-schedule-table [hash]="hash" />
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 1.5rem 1.75rem 2rem;
    }
    @media (width < 960px) {
      :host {
        padding: 1rem;
      }
    }
  `,
})
export class ToolsScheduleComponent {
  /**
   * The hash is read in the template, so the table follows it when it changes.
   */
  protected readonly ownHash = inject(AuthInfoService).authPersonHash;
}
