import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { Permission } from '#domain/role/permission.ts';
import { PermissionsService } from '#app/session/permissions-service.ts';
import { SchoolPickerMessages } from '../groups-messages.ts';
import { GroupClickMode } from '../cards/group-click-mode.ts';
import { ParentGroupPickerComponent } from '../cards/parent-group-picker-component.ts';

/** Lets the user join schools with one press each. */
@Component({
  selector: 'sl-default-parent-group-picker',
  imports: [ParentGroupPickerComponent],
  template: `
    <sl-parent-group-picker [clickMode]="joining" [noSuccessInterstitial]="noSuccessInterstitial()">
      <h2 pickedTitle>{{ messages.OWN_SCHOOLS }}</h2>
      <h2 availableTitle>{{ messages.ALL_SCHOOLS }}</h2>
      <div noPickedGroups>
        <h2>{{ messages.OWN_SCHOOLS }}</h2>
        <p>{{ isParent() ? messages.FIND_FOR_CHILDREN : messages.FIND }}</p>
      </div>
      <div noAvailableGroups>
        <h2>{{ messages.ALL_SCHOOLS }}</h2>
        <p class="centered">{{ messages.ALL_JOINED }}</p>
      </div>
      <p noGroups class="centered">{{ messages.NO_SCHOOLS }}</p>
    </sl-parent-group-picker>
  `,
  styles: `
    :host {
      display: block;
      text-align: start;
    }
    h2 {
      margin: 0 0 0.5rem;
      font: var(--sl-type-header-xs);
    }
    p {
      margin: 0 0 1rem;
      color: var(--sl-text-muted);
      font: var(--sl-type-body-sm);
    }
    .centered {
      text-align: center;
    }
  `,
})
export class DefaultParentGroupPickerComponent {
  private readonly permissions = inject(PermissionsService);

  /** Shows no success dialog after joining or leaving. */
  readonly noSuccessInterstitial = input(false, { transform: booleanAttribute });

  protected readonly messages = SchoolPickerMessages;
  protected readonly joining = GroupClickMode.JOIN;
  protected readonly isParent = computed(() =>
    this.permissions.hasPermission(Permission.IS_PARENT),
  );
}
