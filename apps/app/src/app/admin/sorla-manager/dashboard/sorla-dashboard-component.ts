/*
 * Connects the dashboard's template to the services behind its filters, columns and rows. The
 * component holds no table state of its own: it supplies the options, passes on the chosen preset,
 * opens menus and starts the export. SorlaDashboardService is listed in its providers, so each
 * instance of the dashboard gets its own.
 */
import { Component, ElementRef, type TemplateRef, computed, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { Permission } from '#domain/role/permission.ts';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { SlCollapsibleComponent } from '#ui/collapsible/sl-collapsible-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { MediaService } from '#ui/media/media-service.ts';
import { SlMenuItemComponent } from '#ui/menu/sl-menu-item-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { SlBottomSheetComponent } from '#ui/sheet/sl-bottom-sheet-component.ts';
import { ToggleGroupComponent } from '#ui/toggle-group/toggle-group-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SmDataService } from '../sm-data-service.ts';
import { SmDataStatusComponent } from '../sm-data-status-component.ts';
import {
  MODULE_LABELS,
  STATE_OPTIONS,
  STATUS_LABELS,
  optionsOf,
} from '../sorla-manager-constants.ts';
import {
  DashboardColumnPreset,
  SorlaDashboardColumnsService,
} from './sorla-dashboard-columns-service.ts';
import { SorlaDashboardFiltersService } from './sorla-dashboard-filters-service.ts';
import { SorlaDashboardMessages as messages } from './sorla-dashboard-messages.ts';
import { SorlaDashboardService } from './sorla-dashboard-service.ts';
import { SorlaDashboardTableComponent } from './sorla-dashboard-table-component.ts';

/** A table of all Sorlas that the user manages. */
@Component({
  selector: 'sl-sorla-dashboard',
  imports: [
    FormCheckboxComponent,
    FormField,
    FormSelectComponent,
    FormTextInputComponent,
    SlBottomSheetComponent,
    SlBtnComponent,
    SlCollapsibleComponent,
    SlMenuItemComponent,
    SmDataStatusComponent,
    SorlaDashboardTableComponent,
    ToggleGroupComponent,
  ],
  providers: [SorlaDashboardService],
  templateUrl: './sorla-dashboard-component.html',
  styleUrls: ['../console-page.css', './sorla-dashboard-component.css'],
})
export class SorlaDashboardComponent {
  private readonly data = inject(SmDataService);
  /**
   * Limits the search for a menu's button to this component, so that a selector can't match an
   * element elsewhere on the page.
   */
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly host = inject(OverlayHost);
  private readonly permissions = inject(PermissionsService);
  protected readonly calls = injectCallRunner();
  protected readonly columns = inject(SorlaDashboardColumnsService);
  protected readonly filters = inject(SorlaDashboardFiltersService);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly service = inject(SorlaDashboardService);

  protected readonly messages = messages;
  /**
   * Evaluated once, when the component is created, and false in the native app.
   */
  protected readonly canDownloadExport = !inject(AppRuntimeService).isNativeApp();
  protected readonly isSuperAdmin = computed(() =>
    this.permissions.hasPermission(Permission.SUPERADMIN),
  );
  protected readonly presets = [
    { label: messages.PRESET_ALL, value: DashboardColumnPreset.ALL },
    { label: messages.PRESET_HEALTH, value: DashboardColumnPreset.HEALTH },
  ];

  /**
   * The label doubles as the value, because the partner filter holds names: rowTestOf looks for
   * the row's partner among the chosen values.
   */
  protected readonly partnerOptions = computed(() =>
    this.data.partnerOptions().map(({ label }) => ({ label, value: label })),
  );
  /**
   * Passed on unchanged, unlike the partners, because rowTestOf compares districts by ID.
   */
  protected readonly districtOptions = this.data.districtOptions;
  protected readonly stateOptions = STATE_OPTIONS;
  protected readonly statusOptions = optionsOf(STATUS_LABELS);
  protected readonly moduleOptions = optionsOf(MODULE_LABELS);

  /**
   * The cast isn't checked at run time. The service treats a value other than HEALTH like ALL and
   * shows every available column.
   */
  protected choosePreset(preset: unknown): void {
    this.columns.switchColumnPreset(preset as DashboardColumnPreset);
  }

  /**
   * The button is given as a CSS selector. It has to match an element that is rendered when the
   * menu opens, since the result is used without a check for null.
   */
  protected openMenu(button: string, menu: TemplateRef<unknown>, ariaLabel: string): void {
    this.host.openPopover(this.element.querySelector<HTMLElement>(button)!, menu, { ariaLabel });
  }

  protected export(): void {
    // The runner gets a function rather than a promise, so the export doesn't start before the
    // runner calls it. The result isn't awaited here, and the runner is given the text for a
    // failure.
    void this.calls.run(() => this.service.export(), {
      failed: messages.EXPORT_ERROR,
      onlyReads: true,
    });
  }
}
