import { Component, signal } from '@angular/core';
import { SlEmailComponent, SlPinInputComponent } from '#ui/account-field';
import { FormMultiDateComponent } from '#ui/date';
import { FormGroupedSelectComponent, type GroupedSelectCategory } from '#ui/grouped-select';
import { SlMultiPersonSearchComponent } from '#ui/person-search';
import { FormRestrictionInputComponent } from '#ui/restriction';
import { SlFileInputUploadManyComponent } from '#ui/upload';
import { KIT_SOURCES } from './kit-sources.ts';

@Component({
  selector: 'sl-kit-school-fields',
  imports: [
    FormGroupedSelectComponent,
    FormMultiDateComponent,
    FormRestrictionInputComponent,
    SlEmailComponent,
    SlFileInputUploadManyComponent,
    SlMultiPersonSearchComponent,
    SlPinInputComponent,
  ],
  providers: KIT_SOURCES,
  template: `
    <sl-multi-person-search placeholder="Students" multiple [value]="['Kofi']" />
    <sl-form-grouped-select placeholder="Action" [options]="actions" />
    <sl-email placeholder="Email" />
    <sl-pin placeholder="PIN" unique />
    <sl-form-multi-date [value]="['2026-05-14', '2026-05-15']" />
    <sl-form-restriction-input membershipListType="kit" [(value)]="restriction" />
    <sl-file-input-upload-many />
  `,
  styleUrl: './kit-section.css',
})
export class KitSchoolFieldsComponent {
  protected readonly restriction = signal<undefined>(undefined);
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
