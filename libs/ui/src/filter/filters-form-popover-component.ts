import { Component } from '@angular/core';
import { SlBtnComponent } from '../button/index.ts';
import { FormTextInputComponent } from '../form/index.ts';
import { SlMultiPersonSearchComponent } from '../person-search/index.ts';
import { FormSelectComponent } from '../select/index.ts';
import { SlBottomSheetComponent } from '../sheet/index.ts';
import { ToggleGroupComponent } from '../toggle-group/index.ts';
import { UserListFilterComponent } from '../user-list/index.ts';
import { FiltersFormDraft } from './filters-form-draft.ts';

/** All filters at once, below their button. */
@Component({
  selector: 'sl-filters-form-popover',
  imports: [
    FormSelectComponent,
    FormTextInputComponent,
    SlBottomSheetComponent,
    SlBtnComponent,
    SlMultiPersonSearchComponent,
    ToggleGroupComponent,
    UserListFilterComponent,
  ],
  templateUrl: './filters-form-popover-component.html',
  styleUrl: './filters-form-popover-component.css',
})
export class FiltersFormPopoverComponent extends FiltersFormDraft {}
