/*
 * Shows the dashboard list in a report table and turns presses on a row into presses on its name
 * button. The name template exists in this view, but the columns are built in the service, so an
 * effect hands the template over through a signal. Without the permission the signal holds
 * undefined, the names are plain text and a row press finds no button.
 */
import { Component, type TemplateRef, computed, effect, inject, viewChild } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaDashboardTableMessages } from './sorla-dashboard-messages.ts';
import { SorlaDashboardService } from './sorla-dashboard-service.ts';

/** The dashboard's table. Pressing a row opens the editor, if the user is a super administrator. */
@Component({
  selector: 'sl-sm-dashboard-table',
  imports: [SlReportTableComponent],
  template: `
    <sl-report-table
      oneOpenCard
      [dataSourceService]="service.list.table"
      [noResultsTitle]="messages.EMPTY_STATE_TITLE"
      [noResultsMessage]="messages.EMPTY_STATE_SUBTITLE"
      [errorTitle]="messages.LOAD_ERROR"
    />
    <ng-template #name let-row>
      <button type="button" class="name" (click)="service.openSorlaEditModal(row.hash)">
        {{ row.name }}
      </button>
    </ng-template>
  `,
  styleUrl: './sorla-dashboard-table-component.css',
  host: { '(click)': 'pressRow($event)' },
})
export class SorlaDashboardTableComponent {
  private readonly permissions = inject(PermissionsService);
  protected readonly service = inject(SorlaDashboardService);

  protected readonly messages = SorlaDashboardTableMessages;
  private readonly name = viewChild<TemplateRef<unknown>>('name');
  private readonly canEdit = computed(() => this.permissions.hasPermission(Permission.SUPERADMIN));

  constructor() {
    // The view query gives undefined until the view exists. The effect runs again when the
    // template is found or the permission changes.
    effect(() => this.service.nameTemplate.set(this.canEdit() ? this.name() : undefined));
  }

  /**
   * A press beside a row's buttons counts as a press on its name, unless the user was selecting
   * text.
   */
  protected pressRow(event: Event): void {
    const target = event.target as Element;
    // The click sent to the name button below bubbles back to this host. Its target is then a
    // button, so this check also stops the method from calling itself without end.
    if (target.closest('button') || getSelection()?.toString()) return;
    target.closest('tr')?.querySelector<HTMLElement>('.name')?.click();
  }
}
