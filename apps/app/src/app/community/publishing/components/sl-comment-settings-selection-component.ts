/*
 * Lets the user pick the roles that may comment. The options come from the roles service and the
 * selection from the parent; a new selection is only emitted, not stored here, so the parent has
 * to keep it.
 */
import { Component, computed, inject, input, output } from '@angular/core';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { MultiSelectRoleComponent } from '#ui/role-select/multi-select-role-component.ts';
import { RolesService } from '#app/session/roles/roles-service.ts';
import { PublishingMessages } from '../publishing-messages.ts';

@Component({
  selector: 'sl-comment-settings-selection',
  imports: [MultiSelectRoleComponent, SlLoadStatusComponent],
  template: `
    <p>{{ messages.COMMENT_ROLES }}</p>
    <sl-load-status [source]="roles" [failed]="messages.ROLES_FAILED" />
    <sl-multi-select-role
      [attr.aria-label]="messages.COMMENT_ROLES"
      [roles]="options()"
      [selectedRoles]="commentingRoles() ?? []"
      (selectedRolesChange)="commentingRolesChange.emit($event)"
    />
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.625rem;
    }
    p {
      font: var(--sl-type-label-md);
    }
  `,
})
export class SlCommentSettingsSelectionComponent {
  protected readonly roles = inject(RolesService);

  /**
   * Null and undefined both appear as an empty selection, so the user can't see the difference
   * between roles that aren't set and an empty list.
   */
  readonly commentingRoles = input<readonly string[] | null>();
  readonly commentingRolesChange = output<readonly string[]>();

  protected readonly messages = PublishingMessages;
  /**
   * Roles flagged `immutableCommentPermittable` stay in the options, but are marked as disabled
   * instead of being left out.
   */
  protected readonly options = computed(() =>
    this.roles.availableCommentPermitableRoles().map(role => ({
      name: role.name,
      roleType: role.roleType,
      disabled: role.immutableCommentPermittable,
    })),
  );
}
