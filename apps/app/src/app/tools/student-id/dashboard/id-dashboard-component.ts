import { CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type TemplateRef,
  computed,
  inject,
  resource,
  signal,
  viewChild,
} from '@angular/core';
import { Router } from '@angular/router';
import { Permission } from '#domain/role/permission.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { viewIdCommands } from '#domain/student-id/view-id-route.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlChipComponent } from '#ui/chip/sl-chip-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FiltersFormComponent } from '#ui/filter/filters-form-component.ts';
import type { FiltersFormData } from '#ui/filter/filter-field.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlMenuDirective } from '#ui/menu/sl-menu-directive.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { SlMultiPersonSearchComponent } from '#ui/person-search/sl-multi-person-search-component.ts';
import { type ReportTable, createReportTable } from '#ui/report/create-report-table.ts';
import { SlReportTableComponent } from '#ui/report/sl-report-table-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { injectReload } from '#ui/stream-manager/inject-reload.ts';
import { refreshOn } from '#ui/stream-manager/refresh-on.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { injectSwitchSaver } from '#ui/toggle/inject-switch-saver.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { GradesService } from '#app/shared/sorla/grades-service.ts';
import { injectPhotoUploader } from '#app/shared/student-id-image/inject-photo-uploader.ts';
import { StudentPictureDirective } from '#app/session/id-photo/student-picture-directive.ts';
import { StudentIdService } from '../student-id-service.ts';
import { ID_PHOTOS_CHANGED } from '../upload/id-photos-changed.ts';
import { IdUploadModalComponent } from '../upload/id-upload-modal-component.ts';
import { idColumns } from './id-columns.ts';
import { IdMarkMessages, IdDashboardMessages as Messages } from './id-dashboard-messages.ts';
import { DEFAULT_SORT, IdDashboardService, type IdRow } from './id-dashboard-service.ts';
import { ID_STATUS_FILTERS, type IdFilters } from './id-filters.ts';

type Cell = TemplateRef<unknown>;

/**
 * The list of the Sorla's IDs. Teachers can view them; the office can lock and mark them, and
 * change photos.
 */
@Component({
  selector: 'sl-id-dashboard',
  imports: [
    CdkMenuItem,
    CdkMenuTrigger,
    FiltersFormComponent,
    FormSelectComponent,
    FormToggleComponent,
    NgTemplateOutlet,
    SlBtnComponent,
    SlChipComponent,
    SlIconComponent,
    SlLoadStatusComponent,
    SlMenuDirective,
    SlMultiPersonSearchComponent,
    SlReportTableComponent,
    StudentPictureDirective,
    ToggleGroupComponent,
  ],
  templateUrl: './id-dashboard-component.html',
  styleUrl: './id-dashboard-component.css',
})
export class IdDashboardComponent {
  private readonly calls = injectCallRunner();
  private readonly dashboard = inject(IdDashboardService);
  private readonly ids = inject(StudentIdService);
  private readonly openUploader = injectPhotoUploader();
  private readonly overlays = inject(ModalOverlayService);
  private readonly permissions = inject(PermissionsService);
  private readonly roles = inject(RolesService).availableCommentPermitableRoles;
  private readonly root = inject(RootService);
  private readonly router = inject(Router);
  private readonly saveSwitch = injectSwitchSaver();
  private readonly sorla = inject(SorlaFacade);
  private readonly photoCell = viewChild.required<Cell>('photoCell');
  private readonly mobileCell = viewChild.required<Cell>('mobileCell');
  private readonly statusCell = viewChild.required<Cell>('statusCell');
  private readonly viewIdCell = viewChild.required<Cell>('viewIdCell');
  private readonly activeCell = viewChild.required<Cell>('activeCell');

  protected readonly grades = inject(GradesService);
  protected readonly isBrowser = inject(AppRuntimeService).isBrowserApp();
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly messages = Messages;
  protected readonly isAdmin = computed(() =>
    this.permissions.hasPermission(Permission.ADMINISTER_STUDENT_ID),
  );
  private readonly seesNumbers = computed(
    () => this.isAdmin() || !this.sorla.getSetting('HIDE_ID_NUM'),
  );

  protected readonly filters = signal<IdFilters>({ status: null });
  protected readonly filterFields = computed((): FiltersFormData => {
    const select = { type: 'single-select', enableSearchOnMobile: false } as const;
    const roles = this.roles()
      .filter(({ roleType }) => roleType !== SorlaRoleType.PARENT)
      .map(({ name, roleType }) => ({ label: name, value: roleType }));
    const grades = this.grades.grades().map(grade => ({ label: grade, value: grade }));
    return {
      role: { ...select, label: Messages.COL_ROLE, options: roles },
      grade: { ...select, label: Messages.COL_GRADE, options: grades },
      ...(this.permissions.hasPermission(Permission.USER_LIST_VIEW) && {
        userList: { type: 'user-list', label: Messages.SELECT_LABEL_USER_LIST },
      }),
    };
  });

  protected readonly counts = resource({ loader: () => this.dashboard.fetchCounts() });
  private readonly reloadCounts = injectReload(this.counts);
  protected readonly statuses = computed(() => [
    { value: null, label: Messages.STATUS_FILTER_ALL },
    ...ID_STATUS_FILTERS.map(({ value, label, count, id }) => ({
      value,
      label,
      id: `id-dashboard-click-filter-${id}`,
      count: this.counts.hasValue() ? this.counts.value()[count] : undefined,
    })),
  ]);

  protected readonly table: ReportTable<IdRow> = {
    ...createReportTable<IdRow>({
      // Passed as a revision, so that a new filter keeps the current page while it has rows.
      revision: this.filters,
      fallbackPage: 'first',
      sort: DEFAULT_SORT,
      fetch: query => this.dashboard.fetchIds(this.filters(), query),
      idOf: ({ personHash }) => personHash,
      columns: () => {
        const cells = {
          photo: this.photoCell(),
          mobile: this.mobileCell(),
          status: this.statusCell(),
          viewId: this.viewIdCell(),
          active: this.activeCell(),
        };
        return idColumns(cells, this.isMobileView(), this.seesNumbers());
      },
    }),
    filter: this.filters,
  };

  constructor() {
    refreshOn(ID_PHOTOS_CHANGED, this.table, this.counts);
  }

  protected updateFilters(changes: IdFilters): void {
    this.filters.update(filters => ({ ...filters, ...changes }));
  }

  protected hintOf(row: IdRow, mark: 'tempPhoto' | 'printId'): string | undefined {
    return this.isAdmin() ? IdMarkMessages[mark][row[mark] ? 'off' : 'on'].hint : undefined;
  }

  protected async toggle(row: IdRow, mark: 'active' | 'tempPhoto' | 'printId'): Promise<void> {
    const { personHash } = row;
    const active = !row[mark];
    const change = {
      id: `${personHash} ${mark}`,
      active,
      show: (isOn: boolean) => this.patch(row, { [mark]: isOn }),
      save: async () => {
        await this.ids.updateStudentId({ personHash, [mark]: active });
        this.reloadCounts();
      },
    };
    await this.saveSwitch(change, {
      failed: Messages.UPDATE_ERROR,
      succeeded: IdMarkMessages[mark][active ? 'on' : 'off'].succeeded,
    });
  }

  protected async changeIdImage(row: IdRow): Promise<void> {
    const change = await this.openUploader(row.personHash, row.fileName);
    if (!change) return;
    const save = async () => {
      const fileName = await this.ids.changePhoto(row.personHash, change);
      this.patch(row, { fileName, ...(!fileName && { tempPhoto: false }) });
      this.reloadCounts();
    };
    await this.calls.run(save, { failed: Messages.PHOTO_ERROR });
  }

  protected async downloadIdPicture(row: IdRow): Promise<void> {
    const download = () => this.dashboard.downloadIdPicture(row);
    await this.calls.run(download, { failed: Messages.DOWNLOAD_ERROR, onlyReads: true });
  }

  protected async viewId({ personHash }: IdRow): Promise<void> {
    await this.router.navigate(viewIdCommands(personHash, this.isAdmin() && this.isBrowser));
  }

  protected uploadPhotos(): void {
    this.overlays.open(IdUploadModalComponent);
  }

  protected async exportList(): Promise<void> {
    const save = () => this.root.addLoadingPromise(this.dashboard.downloadList(this.filters()));
    await this.calls.run(save, { failed: Messages.EXPORT_ERROR, onlyReads: true });
  }

  /** Applies the changes to the current row, which may have changed since the press. */
  private patch({ personHash }: IdRow, changes: Partial<IdRow>): void {
    const row = this.table.rows().find(one => one.personHash === personHash);
    if (row) this.table.replaceRow(row, { ...row, ...changes });
  }
}
