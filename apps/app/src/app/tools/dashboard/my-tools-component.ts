/*
 * Chooses one of three dashboards by the tool type from `ToolsService` and passes it no inputs, so
 * each dashboard finds its person by itself.
 */
import { Component, inject } from '@angular/core';
import { ToolsService } from '../tools-service.ts';
import { AdminToolsDashboardComponent } from './admin-tools-dashboard-component.ts';
import { StudentToolsDashboardComponent } from './student-tools-dashboard-component.ts';
import { TeacherToolsDashboardComponent } from './teacher-tools-dashboard-component.ts';

/** Shows the dashboard for the person's role. */
@Component({
  selector: 'sl-tools-my-tools',
  imports: [
    AdminToolsDashboardComponent,
    StudentToolsDashboardComponent,
    TeacherToolsDashboardComponent,
  ],
  template: `
    @switch (toolType()) {
      @case ('admin') {
        <sl-at-my-tools />
      }
      @case ('teacher') {
        <sl-tt-my-tools />
      }
      @case ('student') {
        <sl-st-my-tools />
      }
    }
  `,
})
export class MyToolsComponent {
  /**
   * Called in the template, so a new type replaces the dashboard. Any value other than the three
   * cases renders nothing.
   */
  protected readonly toolType = inject(ToolsService).toolType;
}
