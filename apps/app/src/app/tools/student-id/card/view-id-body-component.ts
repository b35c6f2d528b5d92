/*
 * Renders one person's card from the ID data and the ID settings. Computed signals turn these
 * inputs into the colours, the year, the lines below the name and the decisions about the photo
 * and the number. The rules for colours, year and number are plain functions, and this class adds
 * who is looking, by hash and by permission.
 */
import { Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { AssetUrlPipe } from '#ui/asset/asset-url-pipe.ts';
import { NgTemplateOutlet } from '@angular/common';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import type { StudentIdData } from '../student-id-data.ts';
import type { ViewIdSettings } from '../view-id-settings.ts';
import { cardColors, hideIdNumber, schoolYearFormat } from './card-rules.ts';
import { ViewIdCodeComponent } from './view-id-code-component.ts';
import { ViewIdMessages } from './view-id-messages.ts';

/**
 * The card itself. Both layouts arrange the same blocks. An unknown layout counts as "sorlasso".
 */
@Component({
  selector: 'sl-view-id-body',
  imports: [AssetUrlPipe, NgTemplateOutlet, SlIconComponent, ViewIdCodeComponent],
  templateUrl: './view-id-body-component.html',
  styleUrl: './view-id-body-component.css',
  host: { class: 'id-card-page', '[class.preview]': 'previewMode()', '[style]': 'colors()' },
})
export class ViewIdBodyComponent {
  private readonly ownHash = inject(AuthInfoService).authPersonHash;
  private readonly permissions = inject(PermissionsService);

  readonly template = input.required<string>();
  readonly studentData = input.required<StudentIdData>();
  readonly settings = input.required<ViewIdSettings>();
  readonly previewMode = input(false, { transform: booleanAttribute });
  readonly readonly = input(false, { transform: booleanAttribute });

  readonly changePhoto = output<StudentIdData>();

  protected readonly messages = ViewIdMessages;
  /**
   * Set as the host's style, so that the custom properties are inherited by the elements inside
   * the card.
   */
  protected readonly colors = computed(() => cardColors(this.settings(), this.studentData().grade));
  protected readonly year = computed(() =>
    schoolYearFormat(this.studentData().sorlaYear, this.template()),
  );
  /**
   * Whose ID it is isn't compared here, so a parent that shows another person's ID has to set
   * `readonly` itself.
   */
  protected readonly mayChangePhoto = computed(
    () => !this.readonly() && this.permissions.hasPermission(Permission.ID_CHANGE_OWN_PHOTO),
  );
  protected readonly isOwn = computed(() => this.studentData().personHash === this.ownHash());
  /**
   * An ID administrator who looks at another person's card doesn't count as a stranger. With
   * `idHideNumOnId` the number is hidden from the holder too.
   */
  protected readonly isNumberHidden = computed(() =>
    hideIdNumber(
      this.settings(),
      !this.isOwn() && !this.permissions.hasPermission(Permission.ADMINISTER_STUDENT_ID),
    ),
  );

  /** The lines below the name. */
  protected readonly details = computed(() => {
    const { grade, role, customField1, customField2 } = this.studentData();
    const { idShowGrade, idShowRole, idShowIdField1, idShowIdField2 } = this.settings();
    // A switched-off setting or an empty value leaves something falsy in the list, which the
    // filter removes, so the dot appears only between two real values.
    const standing = [idShowGrade && grade && ViewIdMessages.GRADE(grade), idShowRole && role];
    // If neither grade nor role is shown, the first line is an empty string and is filtered out
    // like an unused custom field, so no blank line remains.
    return [
      standing.filter(Boolean).join(' · '),
      idShowIdField1 && customField1,
      idShowIdField2 && customField2,
    ].filter(Boolean);
  });
}
