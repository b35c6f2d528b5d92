import { Component, ElementRef, type TemplateRef, computed, inject } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { Permission } from '#domain/role';
import { AppRuntimeService } from '#platform/device';
import { SlBtnComponent } from '#ui/button';
import { FormCheckboxComponent } from '#ui/checkbox';
import { SlCollapsibleComponent } from '#ui/collapsible';
import { injectCallRunner } from '#ui/failure';
import { FormTextInputComponent } from '#ui/form';
import { OverlayHost } from '#ui/layer';
import { MediaService } from '#ui/media';
import { SlMenuItemComponent } from '#ui/menu';
import { FormSelectComponent } from '#ui/select';
import { SlBottomSheetComponent } from '#ui/sheet';
import { ToggleGroupComponent } from '#ui/toggle-group';
import { PermissionsService } from '#app/session';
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

/** All Sorlas that the user manages, side by side. */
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
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly host = inject(OverlayHost);
  private readonly permissions = inject(PermissionsService);
  protected readonly calls = injectCallRunner();
  protected readonly columns = inject(SorlaDashboardColumnsService);
  protected readonly filters = inject(SorlaDashboardFiltersService);
  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly service = inject(SorlaDashboardService);

  protected readonly messages = messages;
  protected readonly canDownloadExport = !inject(AppRuntimeService).isNativeApp();
  protected readonly isSuperAdmin = computed(() =>
    this.permissions.hasPermission(Permission.SUPERADMIN),
  );
  protected readonly presets = [
    { label: messages.PRESET_ALL, value: DashboardColumnPreset.ALL },
    { label: messages.PRESET_HEALTH, value: DashboardColumnPreset.HEALTH },
  ];

  protected readonly partnerOptions = computed(() =>
    this.data.partnerOptions().map(({ label }) => ({ label, value: label })),
  );
  protected readonly districtOptions = this.data.districtOptions;
  protected readonly stateOptions = STATE_OPTIONS;
  protected readonly statusOptions = optionsOf(STATUS_LABELS);
  protected readonly moduleOptions = optionsOf(MODULE_LABELS);

  protected choosePreset(preset: unknown): void {
    this.columns.switchColumnPreset(preset as DashboardColumnPreset);
  }

  protected openMenu(button: string, menu: TemplateRef<unknown>, ariaLabel: string): void {
    this.host.openPopover(this.element.querySelector<HTMLElement>(button)!, menu, { ariaLabel });
  }

  protected export(): void {
    void this.calls.run(() => this.service.export(), { failed: messages.EXPORT_ERROR });
  }
}
