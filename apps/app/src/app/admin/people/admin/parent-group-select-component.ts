import { Component, computed, inject, model } from '@angular/core';
import { SystemAlertComponent } from '#ui/alert';
import { FormSelectComponent } from '#ui/select';
import { GroupsFacade } from '#app/shared/group-data';
import { AdminPeopleMessages } from './admin-people-messages.ts';

/** Chooses one school of a district, by its hash, or none. */
@Component({
  selector: 'sl-parent-group-select',
  imports: [FormSelectComponent, SystemAlertComponent],
  template: `
    @if (groups.error()) {
      <sl-system-alert
        type="error"
        [message]="messages.SCHOOLS_ERROR"
        [buttonText]="messages.TRY_AGAIN"
        (dismissSnackbar)="groups.reload()"
      />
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

  readonly selectedGroup = model<string | null>(null);

  protected readonly messages = AdminPeopleMessages;
  protected readonly schools = computed(() =>
    this.groups.getParentGroups().map(({ hash, name }) => ({ label: name, value: hash })),
  );
}
