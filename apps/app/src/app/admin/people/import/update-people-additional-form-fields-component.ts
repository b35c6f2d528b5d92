/*
 * Shows the options of an import and writes each change into the two-way `state` model, so the
 * parent holds the only copy. A control reports just the field that it changed, and onStateChange
 * merges it with the others. Archiving has an extra step: ticking its box opens a dialog, and the
 * answer goes into the same state.
 */
import { Component, computed, inject, input, model, viewChild } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { SorlaRoleType } from '#domain/role/sorla-role-type.ts';
import { SorlaSettingKey } from '#domain/setting/sorla-setting-key.ts';
import { FormCheckboxComponent } from '#ui/checkbox/form-checkbox-component.ts';
import { SlCancelConfirmDialogComponent } from '#ui/dialog/sl-cancel-confirm-dialog-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { injectCanEditPerson } from '../can-edit-person.ts';
import { ImportOptionMessages } from './import-people-messages.ts';
import type { PeopleImportListState } from './people-import-service.ts';

/** The options of an import. */
@Component({
  selector: 'sl-update-people-additional-form-fields',
  imports: [FormCheckboxComponent, FormSelectComponent],
  template: `
    <sl-form-select
      required
      [placeholder]="messages.DEFAULT_ROLE"
      [options]="roles()"
      [externalError]="isRoleMissed() ? messages.DEFAULT_ROLE_MISSING : undefined"
      [value]="state().defaultRole"
      (valueChange)="onStateChange({ defaultRole: $event })"
    />
    <sl-form-select
      [placeholder]="messages.UPDATE_OR_SKIP"
      [options]="updateOrSkipOptions"
      [value]="state().updateOrSkip"
      (valueChange)="onStateChange({ updateOrSkip: $event })"
    />
    <sl-form-checkbox [checked]="state().archiveUsers" (checkedChange)="archiveDialog($event)">
      {{ messages.ARCHIVE }}
    </sl-form-checkbox>
    @if (isSuperAdmin) {
      <sl-form-checkbox
        [checked]="state().sendPinEmails"
        (checkedChange)="onStateChange({ sendPinEmails: $event })"
      >
        {{ messages.SEND_PIN_EMAILS }}
      </sl-form-checkbox>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(min(100%, 20rem), 1fr));
      gap: 1rem;
      padding-bottom: 1rem;
      border-bottom: 1px solid var(--sl-border);
    }
  `,
})
export class UpdatePeopleAdditionalFormFieldsComponent {
  private readonly overlayHost = inject(OverlayHost);
  private readonly rolesService = inject(RolesService);
  private readonly mayGive = injectCanEditPerson();

  /**
   * The parent must bind this, because reading a required model without a value throws.
   */
  readonly state = model.required<PeopleImportListState>();
  /** True after an attempt to import without a default role. */
  readonly isRoleMissed = input(false);

  protected readonly messages = ImportOptionMessages;
  /**
   * Read once, when the component is created.
   */
  protected readonly isSuperAdmin = inject(PermissionsService).hasPermission(Permission.SUPERADMIN);
  /** Only districts have schools, and so managers of one school. */
  private readonly hasSchools = inject(SorlaFacade).getSetting(
    SorlaSettingKey.FEATURE_DISTRICT_ENABLED,
  );
  /**
   * A role has to pass both filters: the user must be allowed to give it, and without the district
   * feature SCHOOL_MANAGER is left out even then.
   */
  protected readonly roles = computed(() =>
    this.rolesService
      .roles()
      .filter(({ roleType }) => this.mayGive(roleType))
      .filter(({ roleType }) => this.hasSchools || roleType !== SorlaRoleType.SCHOOL_MANAGER)
      .map(({ name, roleType }) => ({ label: name, value: roleType })),
  );
  /**
   * The values go into the state as they are, and uploadList compares them with "update".
   */
  protected readonly updateOrSkipOptions = [
    { label: ImportOptionMessages.SKIP, value: 'skip' },
    { label: ImportOptionMessages.UPDATE, value: 'update' },
  ];
  /**
   * The template has two selects and this query takes the first, so the role select must stay
   * above the other one.
   */
  private readonly roleSelect = viewChild.required(FormSelectComponent);

  focusRole(): void {
    this.roleSelect().focus();
  }

  /**
   * Creates a new object instead of changing the old one, because a signal notifies only when its
   * value is another one. With `{ updateOrSkip: 'update' }`, the default role stays.
   */
  protected onStateChange(change: Partial<PeopleImportListState>): void {
    this.state.update(state => ({ ...state, ...change }));
  }

  protected archiveDialog(archiveUsers: boolean): void {
    // The state follows the tick before the question is asked. If it stayed false until the
    // answer, a cancelled dialog would change nothing, and the binding would have no new value
    // with which to untick the box.
    this.onStateChange({ archiveUsers });
    if (!archiveUsers) return;
    const { ARCHIVE_TITLE: title, ARCHIVE_QUESTION: text } = ImportOptionMessages;
    // A dialog that is closed without an answer gives undefined, which counts as a no.
    this.overlayHost
      .openDialog<boolean>(SlCancelConfirmDialogComponent, { data: { title, text } })
      .closed.subscribe(isConfirmed => this.onStateChange({ archiveUsers: !!isConfirmed }));
  }
}
