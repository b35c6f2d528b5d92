/*
 * Supplies the state behind the page of ID settings: the rows to offer, what the user's
 * permissions allow, and a made-up person whose grade follows the list of grades. The settings
 * come as a signal from the same service that the grade colors read. Permissions decide twice,
 * once for the lock and once for the membership lists on offer. The logo is the one setting that
 * this class writes itself, through the call runner with a message for failures.
 */
import { Component, computed, inject } from '@angular/core';
import { MembershipListType } from '#domain/membership-list/membership-list-type.ts';
import { Permission } from '#domain/role/permission.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { MembershipListTableComponent } from '#app/shared/membership-list/components/membership-list-table-component.ts';
import { GradesService } from '#app/shared/sorla/grades-service.ts';
import { SettingService } from '#app/shared/sorla/setting-service.ts';
import { SettingGroupComponent } from '#app/shared/sorla/components/setting-group-component.ts';
import { SettingNumberTextboxComponent } from '#app/shared/sorla/components/setting-number-textbox-component.ts';
import { SettingSelectComponent } from '#app/shared/sorla/components/setting-select-component.ts';
import { SettingTextComponent } from '#app/shared/sorla/components/setting-text-component.ts';
import { SettingToggleComponent } from '#app/shared/sorla/components/setting-toggle-component.ts';
import { type StudentIdData, getCurrentSchoolYear } from '../student-id-data.ts';
import { ViewIdService } from '../view-id-service.ts';
import { IdBarcodeType } from '../view-id-settings.ts';
import { IdGradeColorsComponent } from './id-grade-colors-component.ts';
import { IdSettingsMessages as Messages } from './id-settings-messages.ts';
import { IdSettingsPreviewComponent } from './id-settings-preview-component.ts';

/**
 * Complete data for a card that belongs to nobody, so a preview needs no request. The school year
 * is worked out once, when this module loads. The grade '11' counts only while the list of grades
 * is empty, because the computed sample replaces it with the first grade.
 */
const SAMPLE: StudentIdData = {
  personHash: 'abc123def456ghi789',
  studentId: '3141592656',
  firstName: 'Alex',
  lastName: 'Rowan',
  grade: '11',
  role: 'Student',
  active: true,
  customField1: 'Custom field 1',
  customField2: 'Custom field 2',
  sorlaAddress: '210 Orchard Lane, Fairhollow',
  sorlaYear: getCurrentSchoolYear(),
  fileName: '',
  idPhoto: '/assets/avatars/student.svg',
  noAccess: '',
  stickerIcons: [],
  activePasses: [],
  currentClasses: [],
  isOffline: false,
};

/** The settings for the look of ID cards, beside a preview. Each row is saved at once. */
@Component({
  selector: 'sl-id-settings',
  imports: [
    IdGradeColorsComponent,
    IdSettingsPreviewComponent,
    MembershipListTableComponent,
    SettingGroupComponent,
    SettingNumberTextboxComponent,
    SettingSelectComponent,
    SettingTextComponent,
    SettingToggleComponent,
    SlFileInputUploadComponent,
    SystemAlertComponent,
  ],
  templateUrl: './id-settings-component.html',
  styleUrl: './id-settings-component.css',
})
export default class IdSettingsComponent {
  private readonly calls = injectCallRunner();
  /**
   * Holds the signal and not its value, so the sample is worked out again when the grades change.
   */
  private readonly grades = inject(GradesService).grades;
  private readonly permissions = inject(PermissionsService);
  private readonly settingService = inject(SettingService);
  private readonly sorla = inject(SorlaFacade);

  protected readonly messages = Messages;
  protected readonly settings = inject(ViewIdService).viewIdSettings;
  /**
   * The stored path of the logo, which changeLogo also compares with to skip needless saves.
   */
  protected readonly ownLogo = computed(() => this.sorla.getSetting('ID_LOGO_ASSET_PATH'));
  /**
   * The values of the enum double as labels, so what the user reads is exactly what a choice
   * stores.
   */
  protected readonly barcodeTypes = [IdBarcodeType.BAR_128, IdBarcodeType.BAR_39].map(value => ({
    value,
    label: value,
  }));
  /**
   * The const assertion keeps each setting's name as a literal type instead of a plain string, so
   * that the compiler can check it where a setting key is expected. Rows appear in the order of
   * the array if it is looped over as it stands.
   */
  protected readonly contents = [
    { setting: 'ID_SHOW_ROLE', label: Messages.SHOW_ROLE },
    { setting: 'ID_SHOW_GRADE', label: Messages.SHOW_GRADE },
    { setting: 'ID_SHOW_ID_FIELD_1', label: Messages.SHOW_FIELD_1 },
    { setting: 'ID_SHOW_ID_FIELD_2', label: Messages.SHOW_FIELD_2 },
    { setting: 'HIDE_ID_NUM_ON_IDS', label: Messages.HIDE_NUMBER },
  ] as const;
  protected readonly hotlines = [
    { setting: 'ID_SHOW_ENGLISH_SUICIDE_LIFELINE', label: Messages.ENGLISH_LIFELINE },
    { setting: 'ID_SHOW_SPANISH_SUICIDE_LIFELINE', label: Messages.SPANISH_LIFELINE },
    { setting: 'ID_SHOW_DOMESTIC_VIOLENCE_HOTLINE', label: Messages.DOMESTIC_VIOLENCE },
  ] as const;

  /**
   * Also decides on the lists below. Someone with only this permission gets the no-access list,
   * someone with only SORLA_PEOPLE_MANAGE gets the list of managers, and someone with both gets
   * the managers first. With neither, the array is empty.
   */
  protected readonly isLocked = computed(
    () => !this.permissions.hasPermission(Permission.ADMINISTER_STUDENT_ID_SETTINGS),
  );
  /** Uses one of the school's own grades, so that the preview can show its colors. */
  protected readonly sample = computed(() => ({
    ...SAMPLE,
    grade: this.grades()[0] ?? SAMPLE.grade,
  }));
  /** The list of managers grants a right, so its own members can't change it. */
  protected readonly listTypes = computed(() => [
    ...(this.permissions.hasPermission(Permission.SORLA_PEOPLE_MANAGE)
      ? [MembershipListType.ID_MANAGER]
      : []),
    ...(this.isLocked() ? [] : [MembershipListType.NO_ACCESS]),
  ]);

  /**
   * Saves the path of a logo, and does nothing if it equals the stored one. An empty path is a
   * value like others here, so it is saved when a logo was set before.
   */
  protected async changeLogo(assetPath: string): Promise<void> {
    if (assetPath === this.ownLogo()) return;
    // Wrapped in a function because the runner takes the call itself, not a promise that is
    // already under way.
    const save = () => this.settingService.updateSetting('ID_LOGO_ASSET_PATH', assetPath);
    await this.calls.run(save, { failed: Messages.SAVE_ERROR });
  }
}
