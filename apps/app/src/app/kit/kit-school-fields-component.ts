/*
 * Shows the form fields that deal with people, accounts, dates and restrictions, filled with
 * sample values. Email, pin, password and display name share one signal form, while the
 * restriction has its own two-way signal and the remaining fields get literal values. Those
 * literals are keys into the data sources: 'Kofi' is a person's hash and 1 a user list's id in
 * KIT_SOURCES.
 */
import { Component, signal } from '@angular/core';
import { FormField, form } from '@angular/forms/signals';
import { PasswordInputComponent } from '#ui/account-field/password-input-component.ts';
import { SlEmailComponent } from '#ui/account-field/sl-email-component.ts';
import { SlInlineEditInputComponent } from '#ui/account-field/sl-inline-edit-input-component.ts';
import { SlPinInputComponent } from '#ui/account-field/sl-pin-input-component.ts';
import { FormMultiDateComponent } from '#ui/date/form-multi-date-component.ts';
import { FormGroupedSelectComponent } from '#ui/grouped-select/form-grouped-select-component.ts';
import type { GroupedSelectCategory } from '#ui/grouped-select/grouped-select-option.ts';
import { SlMultiPersonSearchComponent } from '#ui/person-search/sl-multi-person-search-component.ts';
import { FormRestrictionInputComponent } from '#ui/restriction/form-restriction-input-component.ts';
import type { RestrictionValue } from '#ui/restriction/restriction-kinds.ts';
import { UserListFilterComponent } from '#ui/user-list/user-list-filter-component.ts';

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
  /**
   * Each property of the model becomes a field that the template binds through formField, so
   * renaming one here means renaming it there.
   */
  protected readonly account = form(
    signal({ email: '', pin: '', password: '', name: 'Ravi Menon' }),
  );
  protected readonly restriction = signal<RestrictionValue | undefined>({ grades: ['1'] });
  /**
   * Builds each category with three items whose value starts with the category's own, such as
   * 'praise-2' labelled 'Praise 2', which keeps values distinct across categories. An item's
   * category is the plain object from before items was added, so the structure holds no cycle.
   */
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
