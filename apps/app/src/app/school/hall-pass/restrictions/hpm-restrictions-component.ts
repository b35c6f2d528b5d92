/*
 * Backs the page on which hall pass restrictions are managed, and leads from there to the editor
 * for no-party groups and to the report of denied passes. The editor is opened through `editor`,
 * which also gets the texts for its outcomes. The report is reached by filling the filter kept in
 * `HpmReportsService` and then navigating, so the filter has to be complete before the route
 * changes.
 */
import { CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { Component, inject } from '@angular/core';
import { Router } from '@angular/router';
import { endOfToday } from 'date-fns';
import type { MembershipListRow } from '#app/shared/membership-list/membership-list-row.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { injectNoPartyGroupEditor } from '#app/shared/membership-list/inject-no-party-group-editor.ts';
import { HallPassErrorType } from '#domain/hall-pass/hall-pass-error-type.ts';
import { MembershipListFlag } from '#domain/membership-list/membership-list-flag.ts';
import { deniedPassesSince } from '#domain/hall-pass/denied-passes-since.ts';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { ReportType } from '#domain/report/report-type.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlMenuDirective } from '#ui/menu/sl-menu-directive.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { SlTooltipComponent } from '#ui/text/sl-tooltip-component.ts';
import { HpmRoutes } from '../hpm-route-names.ts';
import { HpmReportsService } from '../reports/hpm-reports-service.ts';
import { HpmRestrictionsBlackoutComponent } from './hpm-restrictions-blackout-component.ts';
import { HpmRestrictionsMessages as Messages } from './hpm-restrictions-messages.ts';

const { NO_GRANT, NO_PARTY, NO_PASS, ONE_PASS, TWO_PASS } = MembershipListType;

/** The rules that limit hall passes: no-party groups, lists of people and blackout schedules. */
@Component({
  selector: 'sl-hpm-restrictions',
  imports: [
    CdkMenuItem,
    CdkMenuTrigger,
    HpmRestrictionsBlackoutComponent,
    MembershipListTableComponent,
    SlIconComponent,
    SlMenuDirective,
    SlPressComponent,
    SlTooltipComponent,
  ],
  templateUrl: './hpm-restrictions-component.html',
  styleUrl: '../hpm-page.css',
  styles: `
    .lists {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      align-items: start;
      gap: 1.5rem;
      margin-bottom: 0.75rem;
    }
    h2 {
      display: flex;
      align-items: center;
      gap: 0.375rem;
      min-height: 2.5rem;
    }
    @media (width >= 1120px) {
      .lists {
        grid-template-columns: minmax(0, 1fr) 23rem;
      }
    }
  `,
})
export class HpmRestrictionsComponent {
  private readonly reports = inject(HpmReportsService).reports;
  private readonly router = inject(Router);

  protected readonly messages = Messages;
  protected readonly flag = MembershipListFlag.HALL_PASS_ENABLED;
  /**
   * No-party groups are kept apart from the four types below, so the two sets can be listed
   * separately.
   */
  protected readonly noPartyTypes = [NO_PARTY];
  protected readonly passListTypes = [NO_GRANT, NO_PASS, ONE_PASS, TWO_PASS];
  protected readonly editor = injectNoPartyGroupEditor(this.flag, {
    create: Messages.SNACK_CREATE_SUCCESS,
    submit: Messages.SNACK_UPDATE_SUCCESS,
    delete: Messages.SNACK_DELETE_SUCCESS,
  });
  /**
   * Passes on the function without its object, so `open` must not rely on being called as a method
   * of `editor`.
   */
  protected readonly upsertNoPartyGroup = this.editor.open;

  /**
   * Shows the passes that were denied because of this one group. The old filter is cleared first,
   * since a value left from an earlier report would narrow the result further. `applyFilter` comes
   * after the last `setFilter`, so that it sees all four values together.
   */
  protected openDeniedPassesReport({ id }: MembershipListRow): void {
    this.reports.clearFilter();
    this.reports.setFilter('startDate', deniedPassesSince(new Date()));
    // The range runs to the last millisecond of today, not to the current moment, so passes denied
    // later today still fall inside it.
    this.reports.setFilter('endDate', endOfToday());
    this.reports.setFilter('deniedBy', [HallPassErrorType.NO_PARTY]);
    // The filter expects a list of ids, hence the array around a single one. The assertion relies
    // on the row being a stored list: a list that has not been created yet has no id.
    this.reports.setFilter('deniedByNoParty', [id!]);
    this.reports.applyFilter();
    // Without `relativeTo`, the router resolves these segments from the root, so the target does
    // not depend on the page's own route.
    void this.router.navigate([HpmRoutes.ROOT, HpmRoutes.REPORTS, ReportType.HALL_PASS_HISTORY]);
  }
}
