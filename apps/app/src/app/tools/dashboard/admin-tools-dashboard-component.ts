/*
 * Lays out the staff dashboard: a header with the favorite actions, usage figures, the schedule of
 * today, and a rail with stickers and groups. Nothing appears until the signed-in person is known,
 * because the header and the rail's cards need that person. Today's card and the groups each
 * depend on a further check, while the other cards are left to decide for themselves what they
 * show.
 */
import { Component, inject } from '@angular/core';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { ToolsFavoriteActionsComponent } from './actions/tools-favorite-actions-component.ts';
import { ToolsActionsHeaderComponent } from './cards/tools-actions-header-component.ts';
import { ToolsGroupsComponent } from './cards/tools-groups-component.ts';
import { ToolsStickersComponent } from './cards/tools-stickers-component.ts';
import { ToolsTodayComponent } from './cards/tools-today-component.ts';
import { ToolsUsageMetricsComponent } from './cards/tools-usage-metrics-component.ts';

@Component({
  selector: 'sl-at-my-tools',
  imports: [
    ToolsActionsHeaderComponent,
    ToolsFavoriteActionsComponent,
    ToolsGroupsComponent,
    ToolsStickersComponent,
    ToolsTodayComponent,
    ToolsUsageMetricsComponent,
  ],
  template: `
    @if (person(); as person) {
      <sl-tools-actions-header [person]="person"
        ><sl-tools-favorite-actions
      /></sl-tools-actions-header>
      <sl-tools-usage-metrics />
      @if (hasSchedule()) {
        <sl-tools-today />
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
  host: { '[class.no-schedule]': '!hasSchedule()' },
})
export class AdminToolsDashboardComponent {
  private readonly navigation = inject(NavigationService);

  /**
   * Used by both the template and the host class, so for a known person the "no-schedule" class is
   * set exactly when today's card is absent. It is a function, so the answer is asked for again at
   * each check of the view.
   */
  protected readonly hasSchedule = () => this.navigation.canOpen('tools/schedule');
  /**
   * The signal itself and not its value, so the dashboard fills in when the person arrives later.
   */
  protected readonly person = inject(AuthInfoService).authPerson;
  protected readonly sorla = inject(SorlaFacade);
}
