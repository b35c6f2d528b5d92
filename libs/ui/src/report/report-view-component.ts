import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  ElementRef,
  type TemplateRef,
  booleanAttribute,
  computed,
  contentChild,
  inject,
  input,
  output,
} from '@angular/core';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { FormCheckboxComponent } from '../checkbox/form-checkbox-component.ts';
import { OverlayHost } from '../layer/overlay-host.ts';
import { MediaService } from '../media/media-service.ts';
import { SlMenuItemComponent } from '../menu/sl-menu-item-component.ts';
import { SlBottomSheetComponent } from '../sheet/sl-bottom-sheet-component.ts';
import type { ReportTable } from './create-report-table.ts';
import { ManagerSubpageComponent } from './manager-subpage-component.ts';
import { ReportViewMessages } from './report-messages.ts';

/**
 * A page with a report from the template `content` and controls from `header`. On phones, the
 * filters come from `filtersFormReference`, and a menu contains the other actions.
 */
@Component({
  selector: 'sl-manager-overlay-reports-subpage',
  imports: [
    FormCheckboxComponent,
    ManagerSubpageComponent,
    NgTemplateOutlet,
    SlBottomSheetComponent,
    SlBtnComponent,
    SlMenuItemComponent,
  ],
  templateUrl: './report-view-component.html',
  styleUrl: './report-view-component.css',
})
export class ReportViewComponent {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly overlayHost = inject(OverlayHost);
  private readonly runtime = inject(AppRuntimeService);

  readonly loading = input(false, { transform: booleanAttribute });
  readonly noBottomPadding = input(false, { transform: booleanAttribute });
  readonly scheduleReportsButton = input(true, { transform: booleanAttribute });
  readonly exportListButton = input(true, { transform: booleanAttribute });
  readonly columnSettingsButton = input(true, { transform: booleanAttribute });
  /** Whether an export is running. */
  readonly exporting = input(false, { transform: booleanAttribute });
  /** The table whose columns the user can hide. */
  readonly dataService = input<Pick<ReportTable<never>, 'toggleColumn' | 'toggleColumns'>>();

  readonly scheduleReportsPressed = output();
  readonly exportListPressed = output();
  readonly columnSettingsPressed = output();

  protected readonly messages = ReportViewMessages;
  protected readonly pageHeader = contentChild<TemplateRef<unknown>>('header');
  protected readonly filtersForm = contentChild<TemplateRef<unknown>>('filtersFormReference');
  protected readonly content = contentChild<TemplateRef<unknown>>('content');
  protected readonly isMobileView = inject(MediaService).isMobileView;

  protected readonly actions = computed(() =>
    [
      {
        id: 'report-report-view-click-schedule-report',
        label: ReportViewMessages.SCHEDULE_REPORTS_BUTTON,
        icon: 'sl-schedule-report',
        isShown: this.scheduleReportsButton(),
        run: () => this.scheduleReportsPressed.emit(),
      },
      {
        id: 'report-report-view-click-export',
        label: ReportViewMessages.EXPORT_LIST_BUTTON,
        icon: 'sl-export',
        // The phone shell can't save files.
        isShown: this.exportListButton() && !this.runtime.isNativeApp(),
        isLoading: this.exporting(),
        run: () => this.exportListPressed.emit(),
      },
      {
        id: 'report-report-view-click-column-settings',
        label: ReportViewMessages.COLUMN_SETTINGS_BUTTON,
        icon: 'sl-columns',
        isShown: this.columnSettingsButton() && !!this.dataService(),
        run: (columns: TemplateRef<unknown>) => {
          this.columnSettingsPressed.emit();
          this.openPopover(columns);
        },
      },
    ].filter(({ isShown }) => isShown),
  );

  protected openPopover(content: TemplateRef<unknown>): void {
    const buttons = this.element.querySelectorAll<HTMLElement>('.actions sl-btn');
    this.overlayHost.openPopover([...buttons].at(-1)!, content);
  }
}
