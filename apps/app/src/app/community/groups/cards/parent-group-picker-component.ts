import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { Permission } from '#domain/role';
import { SlLoadStatusComponent } from '#ui/load-status';
import { PermissionsService } from '#app/session';
import { GroupsFacade } from '#app/shared/group-data';
import { SchoolPickerMessages } from '../groups-messages.ts';
import { GroupClickMode } from './group-click-mode.ts';
import { GroupListComponent } from './group-list-component.ts';

/** The schools of a district: first the user's own, then those that they can join with one press. */
@Component({
  selector: 'sl-default-parent-group-picker',
  imports: [GroupListComponent, SlLoadStatusComponent],
  template: `
    <sl-load-status [source]="groups" [failed]="messages.LOAD_FAILED" />
    @if (groups.getGroupsLoaded()) {
      @if (picked().length || available().length) {
        <h2>{{ messages.OWN_SCHOOLS }}</h2>
        @if (picked().length) {
          <sl-group-list
            [groups]="picked()"
            [clickMode]="joining"
            [noSuccessInterstitial]="noSuccessInterstitial()"
          />
        } @else {
          <p>{{ isParent() ? messages.FIND_FOR_CHILDREN : messages.FIND }}</p>
        }
        <h2>{{ messages.ALL_SCHOOLS }}</h2>
        @if (available().length) {
          <sl-group-list
            [groups]="available()"
            [clickMode]="joining"
            [noSuccessInterstitial]="noSuccessInterstitial()"
          />
        } @else {
          <p class="centered">{{ messages.ALL_JOINED }}</p>
        }
      } @else {
        <p class="centered">{{ messages.NO_SCHOOLS }}</p>
      }
    }
  `,
  styles: `
    :host {
      display: block;
      text-align: start;
    }
    h2 {
      margin: 0 0 0.5rem;
      font: var(--sl-type-label-lg);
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
export class ParentGroupPickerComponent {
  private readonly permissions = inject(PermissionsService);
  protected readonly groups = inject(GroupsFacade);

  /** Joins and leaves without a success dialog. */
  readonly noSuccessInterstitial = input(false, { transform: booleanAttribute });

  protected readonly messages = SchoolPickerMessages;
  protected readonly joining = GroupClickMode.JOIN;
  protected readonly isParent = computed(() =>
    this.permissions.hasPermission(Permission.IS_PARENT),
  );
  protected readonly picked = this.groups.getMyParentGroups;
  protected readonly available = computed(() =>
    this.groups.getParentGroups().filter(({ rank }) => !rank),
  );
}
