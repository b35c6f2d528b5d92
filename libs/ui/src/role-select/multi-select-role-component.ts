/*
 * Shows roles as chips and reports each press, but doesn't store the choice. The parent has to
 * pass the new list back through selectedRoles, or the chips stay as they were.
 */
import { Component, computed, input, output } from '@angular/core';
import { SlChipComponent } from '../chip/sl-chip-component.ts';

/** A role to select. A fixed role can't be changed and explains why. */
export interface RoleSelectOption {
  readonly name: string;
  readonly roleType: string;
  readonly disabled?: boolean;
  readonly tooltip?: string;
}

/** Chooses several roles. */
@Component({
  selector: 'sl-multi-select-role',
  imports: [SlChipComponent],
  template: `
    @for (role of roles(); track role.roleType) {
      <span [attr.data-hint]="role.tooltip">
        <sl-chip
          [active]="selection().has(role.roleType)"
          [disabled]="role.disabled"
          (pressed)="toggle(role.roleType)"
        >
          {{ role.name }}
        </sl-chip>
      </span>
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: 0.5rem;
    }
  `,
  host: { role: 'group' },
})
export class MultiSelectRoleComponent {
  readonly roles = input<readonly RoleSelectOption[]>([]);
  /** The types of the chosen roles. */
  readonly selectedRoles = input<readonly string[]>([]);

  readonly roleSelect = output<string>();
  readonly roleDeselect = output<string>();
  readonly selectedRolesChange = output<string[]>();

  protected readonly selection = computed(() => new Set(this.selectedRoles()));

  /**
   * Works on a copy, because the computed set must stay in step with the input. Deleting returns
   * false for a role that wasn't chosen, which is then added at the end. With a and b chosen,
   * pressing a emits roleDeselect with a and then the list with only b.
   */
  protected toggle(roleType: string): void {
    const selection = new Set(this.selection());
    const isSelected = !selection.delete(roleType);
    if (isSelected) selection.add(roleType);
    (isSelected ? this.roleSelect : this.roleDeselect).emit(roleType);
    this.selectedRolesChange.emit([...selection]);
  }
}
