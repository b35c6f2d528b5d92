/*
 * Edits one person in an overlay, or a new one if the route has no hash. The hash starts the
 * loading, the loaded person gives initialFields, and these fill the editable fields behind
 * personForm. Submitting runs save, which creates a person from the fields or sends only what
 * differs from initialFields. A save, an archiving, a deletion or a failed load ends in leave,
 * which marks the exit as intended before it closes the overlay. A password takes its own way
 * through confirmPassword.
 */
import { Component, computed, effect, inject, linkedSignal, resource, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { FormField, FormRoot, form } from '@angular/forms/signals';
import { ActivatedRoute } from '@angular/router';
import { Permission, type SorlaRoleType } from '#domain/role';
import { RoleFields, roleFromType } from '#domain/role-catalogue';
import { SorlaSettingKey } from '#domain/setting';
import {
  PasswordInputComponent,
  SaveState,
  SlEmailComponent,
  SlPinInputComponent,
} from '#ui/account-field';
import { SystemAlertComponent, SystemAlertSnackBarService } from '#ui/alert';
import { SlAvatarComponent } from '#ui/avatar';
import { SlBtnComponent } from '#ui/button';
import { FormDateComponent } from '#ui/date';
import { FormTextInputComponent } from '#ui/form';
import { ModalOverlayActionType, ModalOverlayRef, SlOverlayPrimaryComponent } from '#ui/overlay';
import { FormSelectComponent, type FormSelectOption } from '#ui/select';
import { FormToggleComponent } from '#ui/toggle';
import { ErrorReporterService } from '../../core/errors/index.ts';
import { failureReason } from '../../core/failure/index.ts';
import type { PreventsNavigation } from '../../core/leave-page/index.ts';
import { PermissionsService, SorlaFacade } from '../../session/index.ts';
import { GradesService } from '../../sorla/index.ts';
import { injectAssignableRoles } from '../assignable-roles.ts';
import { PeopleManagerService } from '../people-manager-service.ts';
import {
  OVERRIDE_LABELS,
  PermissionOverrideAdminService,
  PermissionOverridesFormComponent,
} from '../permission-overrides/index.ts';
import { PersonFields } from '../person-fields.ts';
import { toPersonFields } from '../person-mapper.ts';
import { findChanges } from './find-changes.ts';
import { PersonActionsService } from './person-actions-service.ts';
import { PersonFieldMessages, PersonFormMessages } from './person-form-messages.ts';
import { personFormSchema } from './person-form-schema.ts';

/** Adds a person, or changes one. It stays open, with what was typed, until that is saved. */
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
    SlOverlayPrimaryComponent,
    SlPinInputComponent,
    SystemAlertComponent,
  ],
  templateUrl: './person-form-component.html',
  styleUrl: './person-form-component.css',
})
export class PersonFormComponent implements PreventsNavigation {
  private readonly people = inject(PeopleManagerService);
  private readonly actions = inject(PersonActionsService);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly errorReporter = inject(ErrorReporterService);
  private readonly sorlaFacade = inject(SorlaFacade);
  private readonly gradesService = inject(GradesService);
  private readonly overrideAdmin = inject(PermissionOverrideAdminService);
  /**
   * requireSync works because paramMap emits as soon as it is subscribed to, so the hash can be
   * read from the start.
   */
  private readonly params = toSignal(inject(ActivatedRoute).paramMap, { requireSync: true });

  protected readonly messages = PersonFormMessages;
  protected readonly labels = PersonFieldMessages;
  protected readonly canDelete = inject(PermissionsService).hasPermission(Permission.PEOPLE_DELETE);
  /**
   * Only leave sets this. It tells an exit that the form makes itself from one that may lose what
   * was typed.
   */
  private isLeaving = false;

  protected readonly personHash = computed(() => this.params().get('hash') ?? '');
  protected readonly loaded = resource({
    // An empty hash becomes undefined, which keeps the resource idle, so nothing is loaded for a
    // new person.
    params: () => this.personHash() || undefined,
    loader: async ({ params: hash }) => {
      // An empty answer is turned into an error, so the effect in the constructor handles it like
      // a failed call.
      const [person] = await this.people.readPeople([hash]);
      if (!person) throw new Error('No such person');
      return person;
    },
  });
  protected readonly person = computed(() =>
    this.loaded.hasValue() ? this.loaded.value() : undefined,
  );
  /**
   * The state before editing, against which changes are found. Name and subtitle read it too, so
   * they stay the same while somebody types.
   */
  private readonly initialFields = computed(() => {
    const person = this.person();
    return person ? toPersonFields(person) : { ...PersonFields.defaultValue(), sisInclude: false };
  });
  /**
   * Can be edited, but starts over from initialFields whenever these change, for example once the
   * person has loaded.
   */
  protected readonly fields = linkedSignal(this.initialFields);
  protected readonly personForm = form(this.fields, personFormSchema, {
    submission: {
      // save catches its own failures, so a failed request leaves the form open with its contents.
      action: () => this.save(),
      onInvalid: () => this.snackBar.error(PersonFormMessages.INVALID),
    },
  });

  /**
   * trim removes the joining space if a name is missing; with both empty the result is an empty
   * string.
   */
  protected readonly name = computed(() => {
    const { firstname, lastname } = this.initialFields();
    return `${firstname} ${lastname}`.trim();
  });
  protected readonly subtitle = computed(() => {
    const { accountRoleType, grade } = this.initialFields();
    if (!accountRoleType) return '';
    const role = roleFromType(accountRoleType as SorlaRoleType).name;
    return grade ? `${role} · ${PersonFieldMessages.GRADE} ${grade}` : role;
  });

  private readonly assignableRoles = injectAssignableRoles();
  protected readonly roles = computed(() =>
    this.assignableRoles().map(({ name, roleType }) => ({ label: name, value: roleType })),
  );
  /** A grade that the Sorla no longer has stays on offer to whom it belongs. */
  protected readonly grades = computed(() => {
    // The person's own grade is added last and Set drops a repeat: grades 9 and 10 with an own
    // grade 12 give 9, 10, 12, while an own grade 10 adds nothing. An empty grade is filtered out.
    const all = [...this.gradesService.grades(), this.initialFields().grade];
    return [...new Set(all)].filter(Boolean).map(grade => ({ label: grade, value: grade }));
  });
  /**
   * Follows the role picked in the form, not the saved one, so the fields below change at once.
   * Without a role it is an empty string.
   */
  private readonly roleFields = computed(() => {
    const role = this.fields().accountRoleType as SorlaRoleType | '';
    return role && roleFromType(role).roleFields;
  });
  /**
   * GRAD_STUDENT is in this list and in the next, so such a role shows both the grade and the
   * student ID.
   */
  protected readonly showGradeField = computed(() =>
    [RoleFields.GRAD, RoleFields.GRAD_STUDENT].some(one => one === this.roleFields()),
  );
  protected readonly showStudentIdField = computed(() =>
    [RoleFields.STUDENT, RoleFields.GRAD_STUDENT].some(one => one === this.roleFields()),
  );
  protected readonly showIdField1 = this.sorlaFacade.getSetting(SorlaSettingKey.ID_SHOW_ID_FIELD_1);
  protected readonly showIdField2 = this.sorlaFacade.getSetting(SorlaSettingKey.ID_SHOW_ID_FIELD_2);

  protected readonly overrides = resource({
    // As with loaded, a new person leaves this resource idle.
    params: () => this.personHash() || undefined,
    // They tell by themselves how their loading goes.
    loader: ({ params: hash }) =>
      Promise.resolve(this.overrideAdmin.personPermissionOverrides(hash)),
  });
  /**
   * Goes by the saved role, so picking another one in the form doesn't change the options. A
   * permission without a label gives an empty array, which flatMap drops. A new person has no
   * saved role and so no options.
   */
  protected readonly overrideOptions = computed(() => {
    const role = this.person()?.accountRoleType as SorlaRoleType | undefined;
    return (role ? roleFromType(role).overridablePermissions : []).flatMap(permission => {
      const label = OVERRIDE_LABELS[permission];
      return label ? { permission, label } : [];
    });
  });

  /** A new password is saved by itself. */
  protected readonly password = signal('');
  protected readonly isEditingPassword = signal(false);
  protected readonly passwordState = signal<SaveState>(SaveState.NA);

  constructor() {
    effect(() => {
      // Reading error here makes the effect run again when loading fails; until then it returns
      // early.
      if (!this.loaded.error()) return;
      const hash = this.personHash();
      this.snackBar.error(PersonFormMessages.LOAD_ERROR(hash));
      void this.errorReporter.sendErrorReport(
        'client PersonForm.component',
        `getPerson() failed for hash: ${hash}`,
      );
      // Without the loaded person there is nothing to edit, so the form closes by itself.
      this.leave();
    });
  }

  /**
   * Gives the question only for unsaved changes on an exit that leave didn't start. It uses
   * findChanges as update does, so what counts as a change is the same for both.
   */
  preventNavigation(): string | undefined {
    const hasChanges = !!findChanges(this.initialFields(), this.fields());
    return hasChanges && !this.isLeaving ? PersonFormMessages.LEAVE_QUESTION : undefined;
  }

  /** Makes an option of what was typed. */
  protected readonly toOption = (text: string): FormSelectOption => ({ label: text, value: text });

  /**
   * Doesn't set isLeaving, unlike leave, so unsaved changes still make preventNavigation give its
   * question.
   */
  protected cancel(): void {
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }

  /**
   * The form closes only if the action gives true; otherwise it stays as it was.
   */
  protected async archivePerson(): Promise<void> {
    if (await this.actions.archivePerson(this.personHash(), this.name())) this.leave();
  }

  protected async deletePerson(): Promise<void> {
    if (await this.actions.deletePerson(this.personHash(), this.name())) this.leave();
  }

  /**
   * Independent of save and of the other fields. If changePassword gives false, the typed password
   * and its editor stay for another try.
   */
  protected async confirmPassword(password: string): Promise<void> {
    this.passwordState.set(SaveState.SAVING);
    const isSaved = await this.actions.changePassword(this.personHash(), password);
    this.passwordState.set(SaveState.NA);
    if (!isSaved) return;
    this.password.set('');
    this.isEditingPassword.set(false);
  }

  private async save(): Promise<void> {
    const isNew = !this.personHash();
    try {
      const message = isNew ? await this.create() : await this.update();
      // Reached only if the request succeeded, so leave can't discard fields that failed to save.
      this.snackBar.success(message);
      this.leave();
    } catch (error) {
      console.error('[PersonForm]', error);
      const failure = isNew ? PersonFormMessages.CREATE_ERROR : PersonFormMessages.UPDATE_ERROR;
      // Prefers the reason that failureReason finds, then the error's own message. If that is
      // empty, the general text stands alone.
      const reason = failureReason(error) ?? (error as Error).message;
      this.snackBar.error(reason ? `${failure}. ${reason}` : failure);
    }
  }

  private async create(): Promise<string> {
    // The hash of the Sorla comes from the route, and is empty if the route has none.
    const sorlaHash = this.params().get('sorlaHash') ?? '';
    await this.people.createPeople(this.fields(), { sorlaHash });
    return PersonFormMessages.CREATED;
  }

  private async update(): Promise<string> {
    const changes = findChanges(this.initialFields(), this.fields());
    // Without changes no request is made, yet save still shows this message and closes the form.
    if (!changes) return PersonFormMessages.NO_CHANGES;
    await this.people.updatePerson(changes, this.personHash());
    return PersonFormMessages.UPDATED;
  }

  private leave(): void {
    // Has to come before close, so that preventNavigation already finds it set if closing asks.
    this.isLeaving = true;
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }
}
