import { Component, input, output } from '@angular/core';
import {
  MultiSelectRoleComponent,
  type RoleSelectOption,
} from '#ui/role-select/multi-select-role-component.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import { GroupFormMessages } from '../groups-messages.ts';

/** Selects the roles that may post to a feed. */
@Component({
  selector: 'sl-feed-permittable-roles',
  imports: [MultiSelectRoleComponent, SlSpinnerComponent],
  template: `
    <strong>{{ messages.POSTING }}</strong>
    <p>{{ messages.POSTING_HINT(feedName()) }}</p>
    @if (roles().length) {
      <sl-multi-select-role
        [attr.aria-label]="messages.POSTING"
        [roles]="roles()"
        [selectedRoles]="selectedRoles()"
        (selectedRolesChange)="selectedRolesChange.emit($event)"
      />
    } @else {
      <p class="loading">{{ messages.LOADING_ROLES }} <sl-spinner /></p>
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: 0.5rem;
    }
    p {
      margin: 0;
    }
    .loading {
      display: grid;
      justify-items: center;
      gap: 0.5rem;
    }
  `,
})
export class FeedPermittableRolesComponent {
  readonly feedName = input('');
  readonly roles = input<readonly RoleSelectOption[]>([]);
  readonly selectedRoles = input<readonly string[]>([]);

  readonly selectedRolesChange = output<string[]>();

  protected readonly messages = GroupFormMessages;
}
