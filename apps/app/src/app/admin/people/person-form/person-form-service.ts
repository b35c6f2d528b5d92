/*
 * Holds the state of the person form and saves it. The hash in the route starts the load, whose
 * result becomes `initialFields` and then the value of the form. What is saved comes from
 * `fields`, not from the raw form, so that blanks and hidden inputs don't get through. `submit`
 * runs the checks in order, then creates or updates, and closes the overlay on success. `versions`
 * remembers what the server may already hold, which both the test for changes and the merge in
 * `update` rely on.
 */
import {
  DestroyRef,
  Service,
  computed,
  effect,
  inject,
  linkedSignal,
  resource,
} from '@angular/core';
import { toObservable, toSignal } from '@angular/core/rxjs-interop';
import { type ValidationError, disabled, form } from '@angular/forms/signals';
import { ActivatedRoute } from '@angular/router';
import { filter, firstValueFrom } from 'rxjs';
import { mergeAttempts } from '#domain/equal/merge-changes.ts';
import { LAST_OWNER_REFUSAL } from '#domain/role-policy/role-policy.ts';
import { ErrorPriority } from '#generated/app_config';
import type { ManagedPerson } from '#generated/person_account';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { trackAttempt } from '#ui/failure/track-attempt.ts';
import { isCheckRunning } from '#ui/form/is-check-running.ts';
import { refuseField } from '#ui/form/refuse-field.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { ErrorReporterService } from '#app/core/errors/error-reporter-service.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { LastOwnerService } from '../last-owner-service.ts';
import { PeopleManagerService } from '../people-manager-service.ts';
import { PersonFields } from '../person-fields.ts';
import { toPersonFields } from '../person-mapper.ts';
import { injectCanEditPerson } from '../can-edit-person.ts';
import { findChanges, trimTyped } from './find-changes.ts';
import { PersonActionsService, refusalText } from './person-actions-service.ts';
import { PersonFormMessages } from './person-form-messages.ts';
import { personFormSchema } from './person-form-schema.ts';

/** Loads and saves the person in the route, or a new one. */
@Service({ autoProvided: false })
export class PersonFormService {
  private readonly people = inject(PeopleManagerService);
  private readonly actions = inject(PersonActionsService);
  private readonly overlay = inject(ModalOverlayRef);
  private readonly roles = inject(RolesService);
  private readonly snackBar = inject(SystemAlertSnackBarService);
  private readonly errorReporter = inject(ErrorReporterService);
  private readonly failures = inject(FailureService);
  /**
   * `requireSync` throws if the route doesn't emit at once. In return the signal has no undefined
   * state.
   */
  private readonly params = toSignal(inject(ActivatedRoute).paramMap, { requireSync: true });
  private readonly canEditPerson = injectCanEditPerson();
  private readonly lastOwner = inject(LastOwnerService);
  private readonly lifetime = inject(DestroyRef);
  private isLeaving = false;

  /** Empty for a new person. */
  readonly personHash = computed(() => this.params().get('hash') ?? '');
  /** The hash of another Sorla, if a new person is added there. */
  private readonly sorlaHash = computed(() => this.params().get('sorlaHash') ?? '');

  /**
   * Undefined params leave the resource idle, so nothing is read for a new person.
   */
  private readonly loaded = resource({
    params: () => this.personHash() || undefined,
    loader: ({ params: hash }) => this.read(hash),
  });
  readonly loading = this.loaded.isLoading;
  /**
   * `value()` throws while the resource is in its error state, hence the question to `hasValue()`
   * first.
   */
  readonly person = computed(() => (this.loaded.hasValue() ? this.loaded.value() : undefined));
  /**
   * For a new person `sisInclude` starts on if they are added to another Sorla, and off in the
   * current one.
   */
  readonly initialFields = computed(() => {
    const person = this.person();
    if (person) return toPersonFields(person);
    return { ...PersonFields.defaultValue(), sisInclude: !!this.sorlaHash() };
  });
  readonly name = computed(() => {
    const { firstname, lastname } = this.initialFields();
    return `${firstname} ${lastname}`.trim();
  });

  /**
   * Without a role, as for a new person or during loading, editing is allowed.
   */
  readonly mayEdit = computed(() => {
    const role = this.person()?.accountRoleType;
    return !role || this.canEditPerson(role);
  });
  /** People who have left can only be deleted. */
  readonly isReadOnly = computed(() => !this.mayEdit() || !!this.person()?.archived);

  /**
   * The linked signal takes new typing, but starts over whenever `initialFields` changes, as it
   * does once the person has loaded. Angular would not run the action of an invalid form. Ignoring
   * the validators lets `submit` wait for a running check and show its own alert.
   */
  readonly form = form(
    linkedSignal(this.initialFields),
    path => {
      personFormSchema(path, this.roles);
      disabled(path, { when: () => this.isReadOnly() });
    },
    {
      submission: { action: () => this.submit(), ignoreValidators: 'all' },
    },
  );
  private readonly isChecking = computed(() => isCheckRunning(this.form));
  /**
   * The filter reads the signal and not the emitted value, because `toObservable` replays its last
   * value to a new subscriber. Just after a check has started that may still be false, and the
   * wait would end too early.
   */
  private readonly checked$ = toObservable(this.isChecking).pipe(filter(() => !this.isChecking()));

  /** Ignores the values of hidden fields, such as those of another role. */
  private readonly fields = computed((): PersonFields => {
    const initial = this.initialFields();
    // A grade of '7' typed for a student goes back to the loaded grade once the role is TEACHER,
    // so it is not seen as a change.
    const unchanged = PersonFields.entries(initial).filter(([key]) => this.form[key]().hidden());
    return { ...trimTyped(initial, this.form().value()), ...Object.fromEntries(unchanged) };
  });
  /** The fields as they were loaded, and as they were sent since without an answer. */
  private readonly versions = linkedSignal((): readonly PersonFields[] => [this.initialFields()]);
  /**
   * One differing version is enough. If '2' was sent without an answer and the user types the
   * loaded '1' again, this is still a change, because the server may have stored '2'.
   */
  private readonly isChanged = computed(() =>
    this.versions().some(version => findChanges(version, this.fields())),
  );

  constructor() {
    // A failed load leaves nothing to edit, so the form closes after the message and the report.
    effect(() => {
      const error = this.loaded.error();
      if (!error) return;
      const hash = this.personHash();
      this.failures.show(PersonFormMessages.LOAD_ERROR(hash), error);
      void this.errorReporter.sendErrorReport(
        'client PersonForm.component',
        `getPerson() failed for hash: ${hash}`,
        ErrorPriority.WARN,
      );
      this.leave();
    });
  }

  /**
   * Answered at the moment of the call, as `isLeaving` is a plain field and not a signal.
   */
  hasUnsavedChanges(): boolean {
    return this.isChanged() && !this.isLeaving;
  }

  async archivePerson(): Promise<void> {
    // If the action resolves to false, the form stays open with what was typed.
    if (await this.actions.archivePerson(this.personHash(), this.name())) this.leave();
  }

  async deletePerson(): Promise<void> {
    if (await this.actions.deletePerson(this.personHash(), this.name())) this.leave();
  }

  /** Saves only a new password. Resolves to whether it was saved. */
  async confirmPassword(): Promise<boolean> {
    const password = this.form.password().value;
    const isSaved = await this.actions.changePassword(this.personHash(), password());
    // With the field emptied, a later `submit` doesn't ask about the same password again.
    if (isSaved) password.set('');
    return isSaved;
  }

  private async submit(): Promise<ValidationError.WithFieldTree | undefined> {
    // The user may save right after typing an address, while the check whether it is free is still
    // running.
    if (this.isChecking()) {
      // If the form is destroyed meanwhile, the stream completes without a value. The default
      // keeps `firstValueFrom` from rejecting then, and the next line gives up without saving.
      await firstValueFrom(this.checked$, { defaultValue: false });
      if (this.isChecking()) return undefined;
    }
    if (this.form().invalid()) {
      const alert = this.snackBar.error(PersonFormMessages.INVALID);
      // Ties the alert to the form, so it doesn't stay on screen after the form has gone.
      this.lifetime.onDestroy(() => alert.dismiss());
      return undefined;
    }
    const isNew = !this.personHash();
    // The owners are looked up only if this save takes the role from someone who was loaded as
    // OWNER.
    const losesOwner =
      this.initialFields().accountRoleType === 'OWNER' && this.fields().accountRoleType !== 'OWNER';
    if (losesOwner && (await this.lastOwner.areAllOwners([this.personHash()])))
      return refuseField(this.form.accountRoleType, LAST_OWNER_REFUSAL);
    // For a new person there is no question, as the password is part of creating them. Declining
    // saves nothing and keeps the form open.
    if (!isNew && this.fields().password && !(await this.actions.askAboutPassword()))
      return undefined;
    try {
      // Leaving comes after the wait, so a rejected save skips it and the typing is kept.
      await (isNew ? this.create() : this.update());
      this.leave();
      return undefined;
    } catch (error) {
      const failure = isNew ? PersonFormMessages.CREATE_ERROR : PersonFormMessages.UPDATE_ERROR;
      const detail = refusalText(error);
      // A known reason follows the general text, as in "Unable to update person. This ID number
      // belongs to another person".
      this.failures.show(detail ? `${failure}. ${detail}` : failure, error);
      return this.markRefusedField(detail);
    }
  }

  /** The server names the refused field only in its text. */
  private markRefusedField(reason: string): ValidationError.WithFieldTree | undefined {
    // The word boundary keeps "invalid number" from matching through its last two letters. An
    // empty reason matches neither pattern, so no field is marked.
    if (/\bID number/i.test(reason)) return refuseField(this.form.studentId, reason);
    return /\bemail address/i.test(reason) ? refuseField(this.form.email, reason) : undefined;
  }

  private async create(): Promise<void> {
    const fields = this.fields();
    const { people } = await this.people.createPeople(fields, { sorlaHash: this.sorlaHash() });
    // An empty answer gives no identity. The hash is then empty and no invite is offered.
    const { identity, active } = people[0] ?? {};
    const { disabledDM, asbMember } = fields;
    if (disabledDM || asbMember) {
      const switches = { disabledDM, asbMember };
      const hash = identity?.hash ?? '';
      // Returning here skips the message of success, but not the closing in `submit`, because the
      // person has been created already.
      if (!(await this.actions.completePerson(switches, hash, this.sorlaHash()))) return;
    }
    // The backend sends invites only to active people of the current Sorla.
    const canInvite =
      active && identity?.emailAddress && !identity.hasPassword && !this.sorlaHash();
    this.snackBar.open({
      type: 'success',
      message: PersonFormMessages.CREATED,
      ...(canInvite && {
        action: {
          label: PersonFormMessages.SEND_INVITE,
          onClick: () => void this.actions.sendInvite(identity.hash),
        },
      }),
    });
  }

  private async update(): Promise<void> {
    // This also counts as a success, so `submit` closes the form without sending anything.
    if (!this.isChanged()) {
      this.snackBar.success(PersonFormMessages.NO_CHANGES);
      return;
    }
    // These three switches and whole lists are sent. Read the person again, so that changes by
    // colleagues are kept.
    const current = toPersonFields(await this.read(this.personHash()));
    const fields = this.fields();
    // If a colleague has added an uncle to the loaded parents and an aunt was typed here, the
    // result holds both. Earlier attempts take part, since they may have reached the server.
    const merged = mergeAttempts(current, [...this.versions(), fields]);
    const { disabledDM, sisInclude, enableParentNotification } = merged;
    const switches = { disabledDM, sisInclude, enableParentNotification };
    // The switches go along even if unchanged. As they come from the merged fields, they repeat a
    // colleague's setting instead of undoing it.
    const changes = { ...switches, ...findChanges(current, merged) };
    // The person may have left that Sorla meanwhile, and have another role in the next one.
    const sorlaHash = this.person()?.account?.sorlaHash?.value;
    const saving = this.people.updatePerson(changes, this.personHash(), sorlaHash);
    // A rejected save goes on to the `catch` in `submit`, so the message below appears only after
    // a save that worked.
    await trackAttempt(this.versions, fields, saving);
    this.snackBar.success(PersonFormMessages.UPDATED);
  }

  private async read(hash: string): Promise<ManagedPerson> {
    const [person] = await this.people.readPeople([hash]);
    // Turns an empty answer into a failure: of the resource while loading, of the save in
    // `update`.
    if (!person) throw new Error('No such person');
    return person;
  }

  private leave(): void {
    // Comes before closing, so that `hasUnsavedChanges` is false for whoever asks from then on.
    this.isLeaving = true;
    this.overlay.close(ModalOverlayActionType.CLOSE);
  }
}
