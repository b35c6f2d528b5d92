/*
 * Builds the dashboard that students see for themselves, from the signed-in person, their metrics
 * and passes, and the actions they can use. The template waits for the person; then the header
 * gets the passes and one button per action, while metrics, schedule and groups each depend on a
 * condition of their own. The host classes repeat the schedule and metrics conditions for the
 * stylesheet.
 */
import { Component, computed, inject } from '@angular/core';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { ToolsActionCatalog, type ToolActionKey } from './actions/tools-action-catalog.ts';
import { injectCurrentPasses } from './cards/inject-current-passes.ts';
import { injectStudentMetrics } from './cards/inject-student-metrics.ts';
import { ToolsActionsHeaderComponent } from './cards/tools-actions-header-component.ts';
import { ToolsGroupsComponent } from './cards/tools-groups-component.ts';
import { ToolsStickersComponent } from './cards/tools-stickers-component.ts';
import { ToolsStudentMetricsComponent } from './cards/tools-student-metrics-component.ts';
import { ToolsTodayComponent } from './cards/tools-today-component.ts';
import { ToolsDashboardMessages } from './tools-dashboard-messages.ts';

/**
 * The actions that may appear as buttons here. This list only filters: the buttons keep the order
 * of the catalog, so moving an entry changes nothing on screen.
 */
const ACTIONS: readonly ToolActionKey[] = [
  'create_hall_pass',
  'self_check_in',
  'assign_praise',
  'assign_guidance',
];

/**
 * The metrics section needs at least one metric, and the host gets `one-metric` at exactly one.
 * With no metrics there is neither the section nor the class.
 */
@Component({
  selector: 'sl-st-my-tools',
  imports: [
    SlBtnComponent,
    ToolsActionsHeaderComponent,
    ToolsGroupsComponent,
    ToolsStickersComponent,
    ToolsStudentMetricsComponent,
    ToolsTodayComponent,
  ],
  template: `
    @if (person(); as person) {
      <sl-tools-actions-header [person]="person" [hallPasses]="passes">
        @for (action of actions(); track action.key) {
          <sl-btn
            variant="outlined"
            [icon]="action.icon"
            [iconColor]="action.iconColor"
            [id]="'tools-dashboard-click-' + action.key"
            (pressed)="action.onPress()"
          >
            {{ action.key === 'create_hall_pass' ? messages.HALL_PASS_CREATE : action.label }}
          </sl-btn>
        }
      </sl-tools-actions-header>
      @if (metrics().length) {
        <sl-tools-student-metrics [metrics]="metrics()" />
      }
      @if (hasSchedule()) {
        <sl-tools-today isStudent />
      }
      <div class="rail">
        <sl-tools-stickers [personHash]="person.hash" />
        @if (sorla.getModuleEnabled('communityEnabled')) {
          <sl-tools-groups [personHash]="person.hash" />
        }
      </div>
    }
  `,
  styleUrl: './dashboard.css',
  host: {
    class: 'halves',
    '[class.no-schedule]': '!hasSchedule()',
    '[class.one-metric]': 'metrics().length === 1',
  },
})
export class StudentToolsDashboardComponent {
  private readonly catalog = inject(ToolsActionCatalog);
  private readonly navigation = inject(NavigationService);

  protected readonly messages = ToolsDashboardMessages;
  /**
   * Must be called during creation, as it injects what it needs. The template and the host class
   * both read this list, so they agree on the number of metrics.
   */
  protected readonly metrics = injectStudentMetrics();
  protected readonly passes = injectCurrentPasses();
  /**
   * The signed-in person, not one chosen by a caller. While it is empty, the whole template stays
   * empty.
   */
  protected readonly person = inject(AuthInfoService).authPerson;
  protected readonly sorla = inject(SorlaFacade);

  /**
   * An action needs both to be usable according to the catalog and to be in `ACTIONS`. If the
   * catalog offers `assign_praise` and `create_hall_pass` in that order, they are shown in that
   * order, although `ACTIONS` lists them the other way round.
   */
  protected readonly actions = computed(() =>
    this.catalog.usableActions().filter(({ key }) => ACTIONS.includes(key)),
  );
  /**
   * Used by the template and by the `no-schedule` host class, so the section and the layout can't
   * disagree.
   */
  protected readonly hasSchedule = () => this.navigation.canOpen('tools/schedule');
}
