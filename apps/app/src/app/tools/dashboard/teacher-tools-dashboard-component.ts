/*
 * Builds the dashboard for the signed-in teacher: favorite actions inside the header, then the
 * schedule if its page can be opened, and a rail with resources, stickers and groups. It loads no
 * figures itself; the person's hash goes to the cards that need it.
 */
import { Component, inject } from '@angular/core';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { NavigationService } from '#app/shell/navigation/navigation-service.ts';
import { ToolsFavoriteActionsComponent } from './actions/tools-favorite-actions-component.ts';
import { ToolsActionsHeaderComponent } from './cards/tools-actions-header-component.ts';
import { ToolsGroupsComponent } from './cards/tools-groups-component.ts';
import { ToolsResourcesCardComponent } from './cards/tools-resources-card-component.ts';
import { ToolsStickersComponent } from './cards/tools-stickers-component.ts';
import { ToolsTodayComponent } from './cards/tools-today-component.ts';

/**
 * The header gets no hall passes here, unlike on the student dashboard. The groups card also needs
 * the community module to be enabled.
 */
@Component({
  selector: 'sl-tt-my-tools',
  imports: [
    ToolsActionsHeaderComponent,
    ToolsFavoriteActionsComponent,
    ToolsGroupsComponent,
    ToolsResourcesCardComponent,
    ToolsStickersComponent,
    ToolsTodayComponent,
  ],
  template: `
    @if (person(); as person) {
      <sl-tools-actions-header [person]="person"
        ><sl-tools-favorite-actions
      /></sl-tools-actions-header>
      @if (hasSchedule()) {
        <sl-tools-today />
      }
      <div class="rail">
        <sl-tools-resources-card />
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
export class TeacherToolsDashboardComponent {
  private readonly navigation = inject(NavigationService);

  /**
   * A plain function, so the answer of `canOpen` is asked for again whenever the template or the
   * host class is checked, and isn't kept from creation.
   */
  protected readonly hasSchedule = () => this.navigation.canOpen('tools/schedule');
  /**
   * Nothing renders until this has a value, so the cards can rely on `person.hash`.
   */
  protected readonly person = inject(AuthInfoService).authPerson;
  protected readonly sorla = inject(SorlaFacade);
}
