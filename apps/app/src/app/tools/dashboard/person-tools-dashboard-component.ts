/*
 * Puts together a profile dashboard from the shown person, the tool type given by the caller and
 * what the viewer can open. Nothing renders until there is a person. The tool type picks the
 * figures: usage stats for an admin, personal metrics for a student who has any, and none
 * otherwise. The host classes follow the same conditions as the sections, so that the layout
 * matches what is on screen.
 */
import { Component, booleanAttribute, inject, input } from '@angular/core';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectShownPerson } from '#app/session/shown-person.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import type { ToolType } from '#domain/tools/tool-type.ts';
import { injectCurrentPasses } from './cards/inject-current-passes.ts';
import { injectStudentMetrics } from './cards/inject-student-metrics.ts';
import { ToolsActionsHeaderComponent } from './cards/tools-actions-header-component.ts';
import { ToolsGroupsComponent } from './cards/tools-groups-component.ts';
import { ToolsStickersComponent } from './cards/tools-stickers-component.ts';
import { ToolsStudentMetricsComponent } from './cards/tools-student-metrics-component.ts';
import { ToolsTodayComponent } from './cards/tools-today-component.ts';
import { ToolsUsageMetricsComponent } from './cards/tools-usage-metrics-component.ts';

/** The dashboard in the profile of a person. The caller's buttons stand in its header. */
@Component({
  selector: 'sl-person-dashboard',
  imports: [
    ToolsActionsHeaderComponent,
    ToolsGroupsComponent,
    ToolsStickersComponent,
    ToolsStudentMetricsComponent,
    ToolsTodayComponent,
    ToolsUsageMetricsComponent,
  ],
  template: `
    @if (shown.person(); as person) {
      <sl-tools-actions-header
        [person]="person"
        [hallPasses]="passes"
        [hideIdNumber]="hideIdNumber()"
        ><ng-content
      /></sl-tools-actions-header>
      @if (toolType() === 'admin') {
        <sl-tools-usage-metrics />
      } @else if (hasStudentMetrics()) {
        <sl-tools-student-metrics [metrics]="metrics()" />
      }
      @if (hasSchedule()) {
        <sl-tools-today [isStudent]="toolType() === 'student'" />
      }
      <div class="rail">
        <ng-content select="[contact]" />
        <sl-tools-stickers [personHash]="person.hash" />
        @if (sorla.getModuleEnabled('communityEnabled')) {
          <sl-tools-groups [personHash]="person.hash" />
        }
      </div>
    }
  `,
  styleUrl: './dashboard.css',
  host: {
    '[class.no-schedule]': '!hasSchedule()',
    '[class.one-metric]': 'hasStudentMetrics() && metrics().length === 1',
  },
})
export class PersonToolsDashboardComponent {
  private readonly navigation = inject(NavigationService);

  /** The kind of tools that the person has. */
  readonly toolType = input<ToolType>();
  /**
   * The bare attribute `hideIdNumber` counts as true, and so does any text except "false".
   */
  readonly hideIdNumber = input(false, { transform: booleanAttribute });

  /**
   * The `inject…` helpers must run while the component is being created, which is why they are
   * called in field initializers.
   */
  protected readonly metrics = injectStudentMetrics();
  /**
   * Handed to the header as it is, without a call, unlike `metrics`, whose current list is read in
   * the template.
   */
  protected readonly passes = injectCurrentPasses();
  protected readonly shown = injectShownPerson();
  protected readonly sorla = inject(SorlaFacade);

  /**
   * An archived person has no schedule section, even if the viewer can open the schedule page. It
   * also drives the `no-schedule` host class, so both change together.
   */
  protected readonly hasSchedule = () =>
    !this.shown.person()?.archived && this.navigation.canOpen('tools/schedule');
  /**
   * The length check keeps an empty list from rendering an empty section. The host class
   * `one-metric` needs this condition too, so a teacher's profile never gets it.
   */
  protected readonly hasStudentMetrics = () =>
    this.toolType() === 'student' && this.metrics().length > 0;
}
