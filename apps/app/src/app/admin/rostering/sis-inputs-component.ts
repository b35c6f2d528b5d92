/*
 * Edits the settings of one rostering method as a draft and saves, tests, deletes or syncs them
 * through SisSettingsService. The form writes to the draft, which is derived from versions: the
 * settings it started from, followed by attempts without an answer. After a successful save,
 * continueFromStored makes the stored settings the only version, and the draft recomputes by
 * merging in what was typed meanwhile. The class roster dialog takes a shorter path and saves its
 * choice at once. Changes made without the form's inputs don't mark it as dirty, so unsaved input
 * is detected by comparing settings.
 */
import {
  Component,
  ViewContainerRef,
  computed,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { FormField, FormRoot, disabled, form, required, validate } from '@angular/forms/signals';
import { firstValueFrom } from 'rxjs';
import { isEmail } from '#domain/email/is-email.ts';
import { isDeepEqual } from '#domain/equal/is-deep-equal.ts';
import { mergeAttempts } from '#domain/equal/merge-changes.ts';
import { RosteringMethod, SisIdFieldKey, SisType } from '#domain/sis/sis-type.ts';
import type { SisSettings } from '#domain/sis/sis-settings.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import {
  type ConfirmationDialogResult,
  SlConfirmationDialogComponent,
} from '#ui/dialog/sl-confirmation-dialog-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayService } from '#ui/overlay/modal-overlay-service.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { AppAnalyticsService } from '#app/core/analytics/app-analytics-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { SettingGroupComponent } from '#app/shared/sorla/components/setting-group-component.ts';
import { protectChanges } from '#ui/leave/protect-changes.ts';
import { RosteringOutcomes } from './rostering-messages.ts';
import { SIS_FIELD_NAMES, fieldsOf } from './sis-fields.ts';
import { SftpCredentialName, SisInputsMessages } from './sis-inputs-messages.ts';
import { type ClassRosterChoice, SisInputsManageComponent } from './sis-inputs-manage-component.ts';
import { SIS_ROLES, type SisFlag, hasClasses, toEdited, withoutOrphans } from './sis-roles.ts';
import { SisSettingsService } from './sis-settings-service.ts';
import { SisTestInfoConfirmDialogComponent } from './sis-test-info-confirm-dialog-component.ts';

/**
 * The text is both label and value, so the user sees exactly what is stored.
 */
const toOption = (text: string) => ({ label: text, value: text });

/** The settings of one rostering method. The input is a draft until it is saved. */
@Component({
  selector: 'sl-pr-sis-inputs',
  imports: [
    FormField,
    FormRoot,
    FormSelectComponent,
    FormTextInputComponent,
    FormToggleComponent,
    HasPermissionPipe,
    SettingGroupComponent,
    SlBtnComponent,
    SystemAlertComponent,
  ],
  templateUrl: './sis-inputs-component.html',
  styleUrl: './sis-inputs-component.css',
})
export class SisInputsComponent {
  private readonly analytics = inject(AppAnalyticsService);
  private readonly authInfo = inject(AuthInfoService);
  private readonly overlayHost = inject(OverlayHost);
  private readonly overlays = inject(ModalOverlayService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly view = inject(ViewContainerRef);
  protected readonly service = inject(SisSettingsService);

  readonly method = input.required<RosteringMethod>();

  protected readonly texts = SisInputsMessages;
  protected readonly roles = SIS_ROLES;
  protected readonly sisTypes = Object.values(SisType).map(toOption);
  protected readonly idFields = Object.values(SisIdFieldKey).map(toOption);
  protected readonly toOption = toOption;
  protected readonly superAdminURL = signal('');
  protected readonly isTesting = signal(false);
  /**
   * Separate from the weekly flag, so starting one sync doesn't affect the state of the other.
   */
  protected readonly isDailySyncStarting = signal(false);
  protected readonly isWeeklySyncStarting = signal(false);

  /**
   * Undefined as long as nothing is stored for this method.
   */
  private readonly stored = computed(() => this.service.stored()[this.method()]);
  protected readonly isStored = computed(() => !!this.stored());
  /** The settings that the draft started from, and what was sent since without an answer. */
  private readonly versions = linkedSignal<RosteringMethod, readonly SisSettings[]>({
    source: this.method,
    // Only another method may restart the versions. Without untracked, a change of the signals
    // that lastKnown reads would do so too and drop the unanswered attempts.
    computation: method => untracked(() => [this.service.lastKnown(method)]),
  });
  /** After a save, the draft takes over the stored settings and keeps what the user has typed meanwhile. */
  private readonly draft = linkedSignal<readonly SisSettings[], SisSettings>({
    source: this.versions,
    // The first run takes the opened settings. Later runs pass on the new base, then the previous
    // versions from old to new, then the draft. If the draft B started from A and S is stored now,
    // this is mergeAttempts(S, [A, B]).
    computation: ([opened], before) =>
      before ? mergeAttempts(opened!, [...before.source, before.value]) : opened!,
  });

  protected readonly sisForm = form(
    this.draft,
    path => {
      for (const name of SIS_FIELD_NAMES) {
        // The condition follows the chosen SIS: Aeries needs applicationId, accessToken and
        // schoolId, and the other names may stay empty. All names are registered up front because
        // the schema is set up once, not per SIS.
        required(path[name], {
          when: ({ valueOf }) =>
            fieldsOf(valueOf(path.sisType)).some(field => field.name === name && !field.isOptional),
        });
      }
      // The same check as in canManageClassLists, so keep the two alike.
      disabled(path.classListRostering, { when: () => !hasClasses(this.draft()) });
      // One wrong address makes the whole list invalid. An empty list passes.
      validate(path.notificationEmails, ({ value }) =>
        value().every(isEmail) ? undefined : { kind: 'invalidEmails' },
      );
    },
    {
      submission: { action: () => this.updateSIS() },
    },
  );

  protected readonly isOneRoster = computed(() => this.method() === RosteringMethod.ONE_ROSTER);
  protected readonly fields = computed(() => fieldsOf(this.draft().sisType));
  protected readonly canManageClassLists = computed(() => hasClasses(this.draft()));
  /**
   * An edit of another field keeps this array, so the signals derived from it don't recompute.
   */
  private readonly emails = computed(() => this.draft().notificationEmails);
  /** An address that was removed stays, so that it can be chosen again. */
  private readonly knownEmails = linkedSignal<readonly string[], readonly string[]>({
    source: this.emails,
    // The earlier addresses come first and the set drops duplicates: after a and b were known, a
    // list with only b still offers a and b.
    computation: (emails, before) => [...new Set([...(before?.value ?? []), ...emails])],
  });
  protected readonly emailOptions = computed(() => this.knownEmails().map(toOption));
  /** Stays on while the user replaces the last address with another. */
  protected readonly notificationEmailsToggle = linkedSignal<boolean, boolean>({
    source: () => this.emails().length > 0,
    // Once on, it stays on through an empty list. Only an explicit set(false) turns it off.
    computation: (hasEmails, before) => hasEmails || (before?.value ?? false),
  });
  protected readonly sftpCredentials = computed(() => {
    const account = this.service.sftpCredentials();
    return (
      account && [
        [SftpCredentialName.HOST, account.host],
        [SftpCredentialName.USERNAME, account.username],
        [SftpCredentialName.PASSWORD, account.password],
      ]
    );
  });

  constructor() {
    // Choosing a SIS or its roles changes several fields directly, which doesn't mark the form as
    // dirty.
    protectChanges(() => {
      // The first version is replaced by what the service knows now. The attempts count as well:
      // if A was opened, B was sent without an answer and the draft is back at A, it still differs
      // from B and has to be protected.
      const versions = [this.service.lastKnown(this.method()), ...this.versions().slice(1)];
      return versions.some(version => !isDeepEqual(toEdited(this.draft()), toEdited(version)));
    });
  }

  protected async updateSIS(): Promise<void> {
    // The user can go on typing during the save, so remember which draft was sent. Edits replace
    // the object instead of changing it, which makes the later comparison by identity work.
    const draft = this.draft();
    if (!(await this.service.save(draft, this.versions))) return;
    // Has to be determined before continueFromStored, which makes the draft recompute.
    const isUnchanged = this.draft() === draft;
    this.continueFromStored();
    // Resetting clears the touched and dirty marks but not the values. If the user has typed
    // meanwhile, the marks have to stay.
    if (isUnchanged) this.sisForm().reset();
    const person = this.authInfo.authPerson();
    const sorla = this.sorlaFacade.sorlaInfo();
    // Reports the draft that was saved, not what was typed since. Nothing waits for it.
    if (person && sorla) void this.analytics.identifyUser(person, sorla, draft);
  }

  /** The input for one SIS isn't valid for another, so clear it. */
  protected updateSisType(sisType: string): void {
    // Going back to the stored SIS restores its stored settings instead of leaving blank fields.
    // This also discards other unsaved edits.
    const stored = this.stored();
    if (stored?.sisType === sisType) this.draft.set(stored);
    else this.resetSISFields(sisType);
  }

  /**
   * Starts from blank settings for the same method and carries over only the values named here.
   * Without an argument, the kind of SIS stays as well.
   */
  protected resetSISFields(sisType = this.draft().sisType): void {
    this.draft.update(({ rosteringMethod, updateExisting, archiveMissing, lastModified }) => ({
      ...this.service.blankSettings(rosteringMethod),
      updateExisting,
      archiveMissing,
      lastModified,
      sisType,
    }));
    // Losing the addresses wouldn't turn the toggle off, because it keeps its last state when the
    // list becomes empty.
    this.notificationEmailsToggle.set(false);
    this.sisForm().reset();
  }

  /** The options of a role have to be selected again when the role is rostered again. */
  protected updateRole(name: SisFlag, isOn: boolean): void {
    this.draft.update(draft => withoutOrphans({ ...draft, [name]: isOn }));
  }

  /**
   * The toggle itself isn't part of the settings, only the addresses are. Switching it off has to
   * empty the list, or they would still be saved.
   */
  protected updateNotificationEmailsToggle(isOn: boolean): void {
    this.notificationEmailsToggle.set(isOn);
    if (!isOn) this.draft.update(draft => ({ ...draft, notificationEmails: [] }));
  }

  /**
   * Switching off leaves the chosen terms and grades in the draft, so the dialog starts with them
   * the next time.
   */
  protected async handleClassListRosterToggle(isOn: boolean): Promise<void> {
    if (isOn) await this.manageClassLists();
  }

  protected async manageClassLists(): Promise<void> {
    const { termSourcedIds, grades } = this.draft();
    const overlay = this.overlays.open<ClassRosterChoice>(
      SisInputsManageComponent,
      { data: { termSourcedIds, grades } satisfies ClassRosterChoice },
      this.view,
    );
    // If the overlay closes without emitting a value, this gives undefined instead of rejecting,
    // and that counts as cancelling.
    const result = await firstValueFrom(overlay.afterClosed, { defaultValue: undefined });
    if (result?.type !== ModalOverlayActionType.SUBMIT || !result.data) {
      // Without a choice, the classes of all terms would be synced.
      const hasTerms = !!this.draft().termSourcedIds?.length;
      // An undefined list and an empty one both count as no choice. With terms chosen earlier,
      // cancelling changes nothing.
      if (!hasTerms) this.draft.update(draft => ({ ...draft, classListRostering: false }));
      return;
    }
    const choice = result.data;
    // The draft takes the choice first, so if saving fails, it remains there as an unsaved change.
    this.draft.update(draft => ({ ...draft, ...choice }));
    // Sends only the terms and grades. Other unsaved edits stay in the draft and are merged onto
    // the stored settings.
    if (await this.service.saveClassRosters(choice, this.versions)) this.continueFromStored();
  }

  /**
   * Call this after a successful save. Setting a single version drops the earlier attempts and
   * triggers the merge in the draft. Without stored settings, the versions stay as they are.
   */
  private continueFromStored(): void {
    const stored = this.stored();
    if (stored) this.versions.set([stored]);
  }

  protected async testIntegration(): Promise<void> {
    this.isTesting.set(true);
    const data = await this.service.testSISIntegration(this.superAdminURL());
    this.isTesting.set(false);
    if (data) this.overlayHost.openDialog(SisTestInfoConfirmDialogComponent, { data });
  }

  protected async deleteRostering(): Promise<void> {
    const dialog = this.overlayHost.openDialog<ConfirmationDialogResult>(
      SlConfirmationDialogComponent,
      {
        data: { text: { description: this.texts.DELETE_MSG, deleteBtn: this.texts.BUTTON_DELETE } },
      },
    );
    const answer = await firstValueFrom(dialog.closed);
    // Closing the dialog without an answer gives undefined, which must not delete anything.
    if (!answer?.confirmed) return;
    await this.service.delete(this.method());
    // The settings are also gone if only switching off has failed afterwards.
    if (this.isStored()) return;
    this.resetSISFields('');
    // The cleared draft becomes the base, so this has to follow the reset. Otherwise the deleted
    // settings would remain the version that later merges start from.
    this.versions.set([this.draft()]);
  }

  protected async runDailySyncClicked(): Promise<void> {
    this.isDailySyncStarting.set(true);
    await this.service.startSync('sis_sync', RosteringOutcomes.DAILY_SYNC);
    this.isDailySyncStarting.set(false);
  }

  protected async runWeeklySyncClicked(): Promise<void> {
    this.isWeeklySyncStarting.set(true);
    await this.service.startSync('full_sis_sync', RosteringOutcomes.WEEKLY_SYNC);
    this.isWeeklySyncStarting.set(false);
  }
}
