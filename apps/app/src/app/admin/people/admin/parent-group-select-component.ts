/*
 * Offers the parent groups from GroupsFacade as options and keeps the hash of the chosen one in a
 * two-way bound model. If the groups fail to load, a load status with an error text takes the
 * place of the select.
 */
import { Component, computed, inject, model } from '@angular/core';
import { SlLoadStatusComponent } from '#ui/load-status/sl-load-status-component.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { GroupsFacade } from '#app/shared/group-data/groups-facade.ts';
import { AdminPeopleMessages } from './admin-people-messages.ts';

/** Selects one school of a district by its hash, or none. */
@Component({
  selector: 'sl-parent-group-select',
  imports: [FormSelectComponent, SlLoadStatusComponent],
  template: `
    @if (groups.error()) {
      <sl-load-status [source]="groups" [failed]="messages.SCHOOLS_ERROR" />
    } @else {
      <sl-form-select
        isClearable
        [placeholder]="messages.SELECT_SCHOOL"
        [loading]="!groups.getGroupsLoaded()"
        [options]="schools()"
        [(value)]="selectedGroup"
      />
    }
  `,
})
export class ParentGroupSelectComponent {
  protected readonly groups = inject(GroupsFacade);

  /**
   * Null means that no school is chosen, which is also the initial state.
   */
  readonly selectedGroup = model<string | null>(null);

  protected readonly messages = AdminPeopleMessages;
  /**
   * The name is only shown; the hash is what ends up in selectedGroup.
   */
  protected readonly schools = computed(() =>
    this.groups.getParentGroups().map(({ hash, name }) => ({ label: name, value: hash })),
  );
}
