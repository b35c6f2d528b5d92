/*
 * Shows the form for a new or an existing person and works out what it may offer. The input, the
 * comparison with the saved state and the actions belong to PersonFormService, which is provided
 * here, so each open form has its own draft. This component derives the lists of roles, grades and
 * schools from the draft, the permissions and the settings, and they follow when one of these
 * signals changes. Permission overrides are kept apart: they load separately and save themselves.
 */
import { Component, computed, inject, resource, signal } from '@angular/core';
import { FormField, FormRoot } from '@angular/forms/signals';
import { type GroupRecord, isMember } from '#domain/group/group-record.ts';
import { Permission } from '#domain/role/permission.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { ModuleToggleKey } from '#domain/sorla/module-toggle-key.ts';
import { PasswordInputComponent } from '#ui/account-field/password-input-component.ts';
import { SaveState } from '#ui/account-field/save-state.ts';
import { SlEmailComponent } from '#ui/account-field/sl-email-component.ts';
import { SlPinInputComponent } from '#ui/account-field/sl-pin-input-component.ts';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlAvatarComponent } from '#ui/avatar/sl-avatar-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { FormDateComponent } from '#ui/date/form-date-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlFailureComponent } from '#ui/load-status/sl-failure-component.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import type { FormSelectOption } from '#ui/select/form-select-option.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import type { PreventsNavigation } from '#app/core/leave-page/prevent-navigation-guard.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { GradesService } from '#app/shared/sorla/grades-service.ts';
import { injectCanEditPerson } from '../can-edit-person.ts';
import { OVERRIDE_LABELS } from '../permission-overrides/permission-overrides-messages.ts';
import { PermissionOverrideAdminService } from '../permission-overrides/permission-override-admin-service.ts';
import { PermissionOverridesFormComponent } from '../permission-overrides/permission-overrides-form-component.ts';
import { PersonFieldMessages, PersonFormMessages } from './person-form-messages.ts';
import { PersonFormService } from './person-form-service.ts';

const { FEATURE_DISTRICT_ENABLED, ID_SHOW_ID_FIELD_1, ID_SHOW_ID_FIELD_2 } = SorlaSettingKey;

/**
 * Schools are groups, and the form stores their hashes.
 */
const toSchoolOption = ({ name, hash }: GroupRecord) => ({ label: name, value: hash });

/** Adds or changes a person. The form stays open with its input until the person is saved. */
@Component({
  selector: 'sl-person-form',
  imports: [
    FormDateComponent,
    FormField,
    FormRoot,
    FormSelectComponent,
    FormTextInputComponent,
    FormToggleComponent,
    PasswordInputComponent,
    PermissionOverridesFormComponent,
    SlAvatarComponent,
    SlBtnComponent,
    SlEmailComponent,
    SlFailureComponent,
    SlOverlayPrimaryComponent,
    SlPinInputComponent,
    SystemAlertComponent,
  ],
  providers: [PersonFormService],
  templateUrl: './person-form-component.html',
  styleUrl: './person-form-component.css',
})
export class PersonFormComponent implements PreventsNavigation {
  private readonly overlay = inject(ModalOverlayRef);
  private readonly sorla = inject(SorlaFacade);
  private readonly permissions = inject(PermissionsService);
  private readonly rolesService = inject(RolesService);
  private readonly gradesService = inject(GradesService);
  private readonly overrideAdmin = inject(PermissionOverrideAdminService);
  private readonly authPersonHash = inject(AuthInfoService).authPersonHash;
  private readonly canEditPerson = injectCanEditPerson();
  /**
   * Must come before the fields that copy its members, since fields are initialized in order.
   */
  protected readonly draft = inject(PersonFormService);

  protected readonly messages = PersonFormMessages;
  protected readonly labels = PersonFieldMessages;
  /**
   * Taken once when the form opens, so it stays the same while the form is open.
   */
  protected readonly today = new Date();
  protected readonly person = this.draft.person;
  protected readonly personForm = this.draft.form;
  /** Nobody can make their own account inactive. */
  protected readonly isOwn = computed(() => this.draft.personHash() === this.authPersonHash());

  /**
   * This and the switches below are read once at creation. A change to permissions, modules or
   * settings shows when the form is opened again.
   */
  protected readonly canDelete = this.permissions.hasPermission(Permission.PEOPLE_DELETE);
  protected readonly hasBehaviors = this.sorla.getModuleEnabled(ModuleToggleKey.TRACKING_ENABLED);
  protected readonly hasIdCards = this.sorla.getModuleEnabled(ModuleToggleKey.STUDENT_ID_ENABLED);
  protected readonly hasMessages = this.sorla.getModuleEnabled(ModuleToggleKey.DM_ENABLED);
  /**
   * The ID fields belong to the ID cards, so their settings count only if that module is on.
   */
  protected readonly showIdField1 = this.hasIdCards && this.sorla.getSetting(ID_SHOW_ID_FIELD_1);
  protected readonly showIdField2 = this.hasIdCards && this.sorla.getSetting(ID_SHOW_ID_FIELD_2);
  /** Only districts have schools to choose from. */
  private readonly groups = this.sorla.getSetting(FEATURE_DISTRICT_ENABLED)
    ? inject(GroupsFacade)
    : undefined;

  /**
   * Follows the draft's name. An existing person without a name gets the general title for
   * editing, while a new person keeps the title for creating whatever is typed.
   */
  protected readonly title = computed(() =>
    this.draft.personHash()
      ? this.draft.name() || PersonFormMessages.TITLE_EDIT
      : PersonFormMessages.TITLE_CREATE,
  );
  /**
   * Describes the person as last saved, so it doesn't change while somebody types. Parts that
   * don't apply are false or empty and drop out: an inactive person in grade 9 gets the role, the
   * grade and the inactive mark, an active one without a grade just the role.
   */
  protected readonly subtitle = computed(() => {
    const { accountRoleType, grade, active } = this.draft.initialFields();
    return [
      roleFromType(accountRoleType).name,
      grade && `${PersonFieldMessages.GRADE} ${grade}`,
      !active && PersonFieldMessages.INACTIVE,
    ]
      .filter(Boolean)
      .join(' · ');
  });

  /** Without schools, the role of a school manager is offered only for people who have it. */
  private readonly offersSchoolManager = computed(
    () =>
      !!this.groups || this.draft.initialFields().accountRoleType === SorlaRoleType.SCHOOL_MANAGER,
  );
  /**
   * A read-only form skips the check of what the user may assign, so that the person's current
   * role is still in the list and can be shown by name. An editable form offers only roles that
   * the user may edit.
   */
  protected readonly roles = computed(() =>
    this.rolesService
      .roles()
      .filter(({ roleType }) => this.draft.isReadOnly() || this.canEditPerson(roleType))
      .filter(
        ({ roleType }) => roleType !== SorlaRoleType.SCHOOL_MANAGER || this.offersSchoolManager(),
      )
      .map(({ name, roleType }) => ({ label: name, value: roleType })),
  );
  /** A grade that the Sorla no longer uses is still offered for a person who has it. */
  protected readonly grades = computed(() => {
    // The person's own grade is appended and the set removes it if it is already there. With the
    // grades 9 and 10, a person in 8 gets 9, 10, 8, and one in 9 gets 9, 10. An empty grade is
    // filtered out.
    const all = [...this.gradesService.grades(), this.draft.initialFields().grade];
    return [...new Set(all)].filter(Boolean).map(this.toOption);
  });
  /** People who manage only some schools place others only there, and leave them in one of these. */
  protected readonly schools = computed(() => {
    // Undefined outside a district, where no groups were injected. The list of schools is then
    // undefined too, and not empty.
    const all = this.groups?.getParentGroups();
    if (!all || this.permissions.hasPermission(Permission.GROUP_ALLOW_ANY_PARENT_GROUP)) {
      return all?.map(toSchoolOption);
    }
    // The current choice in the form, not the saved one, so the fixed schools are worked out again
    // after each click.
    const chosen = this.personForm.parentGroups().value();
    // Filtering keeps the same objects, which the comparisons by identity below depend on.
    const own = all.filter(isMember);
    // Splits the chosen schools that are the user's own. If there is exactly one, it is "last" and
    // "others" is empty. Say A and B are own and A and C are chosen: C is fixed because it isn't
    // own, and A because it is the only own one left. Once B is chosen as well, "others" holds B
    // and both A and B can be removed. For a new person A is never fixed, as there is no saved
    // person yet.
    const [last, ...others] = own.filter(({ hash }) => chosen.includes(hash));
    return all.map(school => {
      const isFixed =
        !own.includes(school) || (!!this.person() && school === last && !others.length);
      return { ...toSchoolOption(school), disabled: isFixed, isFixed };
    });
  });
  /**
   * Without a district the third source is undefined. It has no error, so the filter drops it.
   */
  protected readonly failedOptions = computed(() =>
    [this.rolesService, this.gradesService, this.groups].filter(source => source?.error()),
  );

  /**
   * Depends on the saved role, not on the one chosen in the form, so a new role brings its
   * overrides only after saving. A permission without a label is left out, even if the role allows
   * overriding it.
   */
  protected readonly overrideOptions = computed(() => {
    const role = roleFromType(this.person()?.accountRoleType ?? '');
    return role.overridablePermissions.flatMap(permission => {
      const label = OVERRIDE_LABELS[permission];
      return label ? { permission, label } : [];
    });
  });
  /**
   * With undefined params a resource stays idle and its loader doesn't run. That is the case
   * without a saved person, in a read-only form, and for roles that have nothing to override.
   */
  protected readonly overrides = resource({
    params: () =>
      this.overrideOptions().length && !this.draft.isReadOnly()
        ? this.draft.personHash()
        : undefined,
    // The overrides have their own loading state, so nobody waits for them here.
    loader: ({ params: hash }) =>
      Promise.resolve(this.overrideAdmin.personPermissionOverrides(hash)),
  });

  protected readonly editingPassword = signal(false);
  protected readonly passwordState = signal<SaveState>(SaveState.NA);
  /** The action, other than saving, that is running for the person. */
  protected readonly running = signal<'archivePerson' | 'deletePerson' | undefined>(undefined);

  /**
   * Gives a question only while the draft differs from what is saved. Overrides don't count, since
   * they are saved at once.
   */
  preventNavigation(): string | undefined {
    return this.draft.hasUnsavedChanges() ? PersonFormMessages.LEAVE_QUESTION : undefined;
  }

  /**
   * An arrow function, so it can be handed to map without losing "this". The grades above may use
   * it although it is defined later, because a computed runs only when it is read.
   */
  protected readonly toOption = (text: string): FormSelectOption => ({ label: text, value: text });

  /**
   * Reloads just the sources that failed, so lists that did load keep their options. The reloads
   * run side by side and are not awaited.
   */
  protected reloadOptions(): void {
    for (const source of this.failedOptions()) void source?.reload();
  }

  protected cancel(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }

  /**
   * The name of the action is also the name of the draft's method. A further action needs a method
   * of that name there and an entry in both types.
   */
  protected async run(action: 'archivePerson' | 'deletePerson'): Promise<void> {
    this.running.set(action);
    await this.draft[action]();
    this.running.set(undefined);
  }

  protected async savePassword(): Promise<void> {
    this.passwordState.set(SaveState.SAVING);
    // The field closes only if the password was confirmed and saved. Otherwise it stays open with
    // the input, so the user can correct it.
    if (await this.draft.confirmPassword()) this.editingPassword.set(false);
    // Reset after either outcome, which ends the display of saving.
    this.passwordState.set(SaveState.NA);
  }
}
