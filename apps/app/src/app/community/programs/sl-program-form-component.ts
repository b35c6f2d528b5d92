/*
 * Edits one set of values for both a new and an existing program. When the hash from the route
 * arrives, the roles are loaded first and then the program, and only after that is the form shown.
 * The values live in a single signal that the form fields, the role selector and the checks share.
 * Submitting runs the checks, then the shared form helper calls create or update, and the outcome
 * is shown before the form is left. How it is left depends on whether it stands in an overlay.
 */
import {
  Component,
  DestroyRef,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { Router } from '@angular/router';
import type { ProgramInfo } from '#generated/program';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlCrudFormActionsComponent } from '#ui/crud-form/sl-crud-form-actions-component.ts';
import { createCrudForm } from '#ui/crud-form/create-crud-form.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { requiredText } from '#ui/form/required-text.ts';
import { SlFailureComponent } from '#ui/load-status/sl-failure-component.ts';
import { OverlayOutlet } from '#ui/outlet/overlay-outlet.ts';
import { ModalOverlayActionType } from '#ui/overlay/modal-overlay-config.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { SlQuillEditorComponent } from '#ui/rich-text/sl-quill-editor-component.ts';
import { MultiSelectRoleComponent } from '#ui/role-select/multi-select-role-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { SlFileInputUploadComponent } from '#ui/upload/sl-file-input-upload-component.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { ProgramFormMessages as messages } from './programs-messages.ts';
import { type ProgramFields, ProgramsService, statusNameOf } from './programs-service.ts';

const LONGEST_DESCRIPTION = 5000;

/**
 * Gives the blank form when called without a program, and otherwise the loaded values in the
 * form's shape. The update also uses it to rebuild the values to compare against. The roles are
 * copied, so the form does not share its array with the loaded message.
 */
const toFields = (program?: ProgramInfo): ProgramFields => ({
  title: program?.title ?? messages.UNTITLED,
  description: program?.description ?? '',
  active: program?.active ?? false,
  permittedRoleType: [...(program?.permittedRoleType ?? [])],
  logo: program?.logo ?? '',
  banner: program?.banner[0] ?? '',
});

/** Creates or edits a program. It is used both as a page and in an overlay. */
@Component({
  selector: 'sl-program-form',
  imports: [
    FormField,
    FormTextInputComponent,
    FormToggleComponent,
    MultiSelectRoleComponent,
    SlCrudFormActionsComponent,
    SlFailureComponent,
    SlFileInputUploadComponent,
    SlOverlayPrimaryComponent,
    SlQuillEditorComponent,
  ],
  templateUrl: './sl-program-form-component.html',
  styleUrl: './sl-program-form-component.css',
  host: { '[class.page]': '!isOverlay' },
})
export class SlProgramFormComponent {
  private readonly failures = inject(FailureService);
  private readonly lifetime = inject(DestroyRef);
  /**
   * Null when the form is a page of its own. This decides the host's class and how the form is
   * left.
   */
  private readonly overlay = inject(ModalOverlayRef, { optional: true });
  private readonly programs = inject(ProgramsService);
  private readonly roles = inject(RolesService);
  private readonly router = inject(Router);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  /** Set by the route. Undefined for a new program. */
  readonly programHash = input<string>();

  protected readonly messages = messages;
  protected readonly isOverlay = !!this.overlay;
  /**
   * The form is shown when the roles have loaded. Setting its values later would overwrite what was
   * typed.
   */
  protected readonly isPreparing = signal(true);
  protected readonly value = signal(toFields());
  protected readonly fields = form(this.value, path => requiredText(path.title));
  /**
   * Roles whose right can't be changed stay in the list but are disabled.
   */
  protected readonly availableProgramRoles = computed(() =>
    this.roles.availableProgramManageRoles().map(role => ({
      name: role.name,
      roleType: role.roleType,
      disabled: role.immutableProgramManagePermittable,
    })),
  );
  /**
   * Kept apart from the form's own validity so that submit can give it a message of its own. A
   * length of exactly 5000 is still accepted.
   */
  protected readonly invalidDescription = computed(
    () => this.value().description.length > LONGEST_DESCRIPTION,
  );

  protected readonly crud = createCrudForm<ProgramInfo, string>({
    form: this.fields,
    discardQuestion: messages.LEAVE_QUESTION,
    // A deleted program can be opened here too, since getInfo includes those.
    get: hash => this.programs.getInfo(String(hash)),
    onSetForm: program => {
      // A new program initially allows all roles that can have the right.
      const permittedRoleType = this.availableProgramRoles().map(({ roleType }) => roleType);
      // The default roles come from the loaded list, so open has to wait for the roles before it
      // initialises the form.
      this.value.set(program ? toFields(program) : { ...toFields(), permittedRoleType });
    },
    create: () => this.programs.create(this.value()),
    update: async program => {
      // An update happens only for an existing program, and then the route has set the hash.
      const hash = this.programHash()!;
      // Passes the program as it was loaded, so that the service can work out which fields
      // changed.
      await this.programs.update(hash, this.value(), toFields(program));
      return hash;
    },
    onCancel: () => this.leave(),
    onSuccess: (action, hash) => {
      this.snackBar.success(action === 'create' ? messages.CREATED : messages.UPDATED);
      this.leave(hash);
    },
    onError: (action, error) => {
      const failed = action === 'create' ? messages.CREATE_FAILED : messages.UPDATE_FAILED;
      this.failures.show(failed(statusNameOf(error)), error);
    },
  });

  constructor() {
    // Only the hash is tracked. Without untracked, signals read while opening would become
    // dependencies too, and a change to one of them would load the form again over the user's
    // input.
    effect(() => {
      const hash = this.programHash();
      untracked(() => void this.open(hash));
    });
  }

  protected async open(hash: string | undefined): Promise<void> {
    this.isPreparing.set(true);
    try {
      await this.roles.getRoles();
    } catch (error) {
      // A failure here is shown but does not stop the form from opening, so a program can still be
      // edited with whatever roles are available.
      this.failures.show(messages.ROLES_FAILED, error);
    }
    await this.crud.init(hash);
    this.isPreparing.set(false);
  }

  protected selectRoles(roleTypes: string[]): void {
    this.value.update(value => ({ ...value, permittedRoleType: roleTypes }));
  }

  /**
   * Picks the first problem that applies, from the most basic to the most specific, so the user
   * sees one message at a time.
   */
  protected submit(): void {
    const { active, banner, logo } = this.value();
    // An invalid picture field is reported as an unfinished upload. It has to be tested before the
    // form as a whole, which is also invalid then and would give the general message.
    const isUploading = this.fields.banner().invalid() || this.fields.logo().invalid();
    // Both pictures are required only of an active program. One with a banner but no logo is
    // stopped if active, yet can be saved while inactive.
    const problem = isUploading
      ? messages.UPLOADING
      : this.fields().invalid()
        ? messages.INVALID
        : this.invalidDescription()
          ? messages.TOO_LONG
          : active && !(banner && logo)
            ? messages.LACKS_PICTURES
            : undefined;
    if (problem) {
      this.fields().markAsTouched();
      const alert = this.snackBar.error(problem);
      // Removes the message together with the form, so it does not remain on the next page.
      this.lifetime.onDestroy(() => alert.dismiss());
    } else if (this.crud.isNew() || this.crud.isChanged()) {
      void this.crud.submit();
    } else {
      // Nothing was changed, so the form closes without a call.
      this.leave();
    }
  }

  protected close(): void {
    void this.crud.cancel();
  }

  /** After creating a program, opens it. After editing one, returns to the previous page. */
  private leave(hash = ''): void {
    // As a page, the form goes to the program if there is a hash, and to the list after
    // cancelling.
    if (!this.overlay) {
      const path = hash ? ['/super-admin/programs/view', hash] : ['/super-admin/programs'];
      void this.router.navigate(path);
    } else if (hash && !this.programHash()) {
      // Sets both outlets in one navigation: the null clears the overlay while the new program
      // opens beneath it.
      const outlets = { primary: ['admin', 'program', hash], [OverlayOutlet.OVERLAY]: null };
      void this.router.navigate(['/', { outlets }]);
    } else {
      // Reached after cancelling and after editing in an overlay, where the page beneath is still
      // in place.
      this.overlay.close(ModalOverlayActionType.CLOSE);
    }
  }
}
