import { Component, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import {
  PasswordInputComponent,
  SlEmailComponent,
  SlInlineEditInputComponent,
  SlPinInputComponent,
} from '#ui/account-field';
import { FormMultiDateComponent } from '#ui/date';
import { FormGroupedSelectComponent, type GroupedSelectCategory } from '#ui/grouped-select';
import { SlMultiPersonSearchComponent } from '#ui/person-search';
import { FormRestrictionInputComponent, type RestrictionValue } from '#ui/restriction';
import { UserListFilterComponent } from '#ui/user-list';

@Component({
  selector: 'sl-kit-school-fields',
  imports: [
    FormField,
    FormGroupedSelectComponent,
    FormMultiDateComponent,
    FormRestrictionInputComponent,
    SlEmailComponent,
    SlMultiPersonSearchComponent,
    SlPinInputComponent,
    PasswordInputComponent,
    SlInlineEditInputComponent,
    UserListFilterComponent,
  ],

  template: `
    <sl-multi-person-search placeholder="Students" multiple [value]="['Kofi']" />
    <sl-form-grouped-select placeholder="Action" [options]="actions" />
    <sl-user-list-filter placeholder="User lists" [value]="[1]" />
    <sl-email [slUniqueEmail]="true" [formField]="account.email" />
    <sl-pin [unique]="true" [formField]="account.pin" />
    <sl-password [formField]="account.password" />
    <sl-inline-edit-input
      #name
      editMode
      label="Display name"
      [formField]="account.name"
      (save)="name.editing.set(false)"
    />
    <sl-form-multi-date [value]="['2026-05-14', '2026-05-15']" />
    <sl-form-restriction-input membershipListType="kit" [(value)]="restriction" />
  `,
  styleUrl: './kit-section.css',
})
export class KitSchoolFieldsComponent {
  protected readonly account = form(
    signal({ email: '', pin: '', password: '', name: 'Ravi Menon' }),
  );
  protected readonly restriction = signal<RestrictionValue | undefined>({ grades: ['1'] });
  protected readonly actions: GroupedSelectCategory[] = [
    { value: 'praise', label: 'Praise', icon: 'praise' },
    { value: 'guidance', label: 'Guidance', icon: 'guidance' },
  ].map(category => ({
    ...category,
    items: [1, 2, 3].map(number => ({
      value: `${category.value}-${number}`,
      label: `${category.label} ${number}`,
      category,
    })),
  }));
}
