/*
 * Lets a person edit the texts, pictures, privacy and roles of a challenge. Privacy and roles are
 * patched straight into the shared `ChallengeComposerDraft`, so the step holds no copy of them,
 * and `submit()` decides whether the composer may move on. The page above turns `next` and `back`
 * into navigation and reads `isUploading` before it closes.
 */
import { Component, computed, inject, output, viewChildren } from '@angular/core';
import { FormField } from '@angular/forms/signals';
import { BannerType } from '#domain/banner/banner-type.ts';
import { ChallengePrivacy } from '#domain/challenge/challenge-values.ts';
import { Permission } from '#domain/role/permission.ts';
import type { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { roleFromType } from '#domain/role-catalogue/role-from-type.ts';
import { SystemAlertSnackBarService } from '#ui/alert/system-alert-snack-bar-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlDateTimePickerComponent } from '#ui/date/sl-date-time-picker-component.ts';
import { SlTextareaComponent } from '#ui/rich-text/sl-textarea-component.ts';
import { MultiSelectRoleComponent } from '#ui/role-select/multi-select-role-component.ts';
import { FormToggleComponent } from '#ui/toggle/form-toggle-component.ts';
import { SlBodyInputComponent } from '#app/community/body-input/components/sl-body-input-component.ts';
import { PointsManagerService } from '#app/school/points/points-manager-service.ts';
import { PointsSelectorComponent } from '#app/school/points/components/points-selector-component.ts';
import { HasPermissionPipe } from '#app/session/has-permission-pipe.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { ChallengesMessages } from '../challenges-messages.ts';
import { ChallengeComposerDraft } from './challenge-draft.ts';
import { SlPicturePickerComponent } from './sl-picture-picker-component.ts';

/** The step for the texts and pictures of a challenge, and for the roles that may answer it. */
@Component({
  selector: 'sl-challenge-details-step',
  imports: [
    FormField,
    FormToggleComponent,
    HasPermissionPipe,
    MultiSelectRoleComponent,
    PointsSelectorComponent,
    SlBodyInputComponent,
    SlBtnComponent,
    SlDateTimePickerComponent,
    SlPicturePickerComponent,
    SlTextareaComponent,
  ],
  templateUrl: './challenge-details-step-component.html',
  styleUrls: ['./challenge-details-step-component.css', './step-footer.css'],
})
export class ChallengeDetailsStepComponent {
  protected readonly draft = inject(ChallengeComposerDraft);
  private readonly roles = inject(RolesService);
  private readonly snackBar = inject(SystemAlertSnackBarService);

  readonly next = output();
  readonly back = output();

  protected readonly messages = ChallengesMessages;
  protected readonly BannerType = BannerType;
  /**
   * Taken once when the step is created, so it doesn't move on past midnight.
   */
  protected readonly today = new Date();
  /** People with other roles can't answer challenges. */
  protected readonly roleOptions = computed(() =>
    this.roles
      .roles()
      .filter(({ roleType }) =>
        roleFromType(roleType).permissions.includes(Permission.CHALLENGE_COMPLETE),
      ),
  );
  protected readonly maySetPoints = inject(PointsManagerService).canCurrentUserAllocatePoints;

  private readonly pictures = viewChildren(SlPicturePickerComponent);
  /**
   * True while at least one picker is uploading; with no pickers rendered it is false.
   */
  readonly isUploading = computed(() => this.pictures().some(picture => picture.isUploading()));

  protected setPrivate(isPrivate: boolean): void {
    this.draft.patch({ privacy: isPrivate ? ChallengePrivacy.PRIVATE : ChallengePrivacy.PUBLIC });
  }

  protected setRoles(roles: readonly string[]): void {
    // The cast holds as long as callers pass role types, such as those in `roleOptions`.
    this.draft.patch({ allowedRoles: roles as readonly SorlaRoleType[] });
  }

  /**
   * Moves on only if the draft is valid, no picture is uploading and no upload has failed. The
   * event is optional, so this works for a form submit and for a direct call.
   */
  protected submit(event?: Event): void {
    event?.preventDefault();
    // Marking comes first, so that an invalid draft can show errors even on fields the person
    // never visited.
    this.draft.fields().markAsTouched();
    if (!this.draft.isValid() || this.isUploading()) return;
    // A failed upload blocks the step too, because the draft would otherwise go on without the
    // picture that was chosen. With two failed pickers only the first is brought up; the other
    // follows on a later submit if it still has failed.
    const failed = this.pictures().find(picture => picture.hasFailed());
    if (!failed) {
      this.next.emit();
      return;
    }
    failed.showUpload();
    this.snackBar.error(ChallengesMessages.PICTURE_FAILED);
  }
}
