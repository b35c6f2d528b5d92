import { Component } from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { SlBottomSheetComponent } from '../sheet/sl-bottom-sheet-component.ts';
import { FilterFieldsComponent } from './filter-fields-component.ts';
import { FiltersFormDraft } from './filters-form-draft.ts';

/** All filters at once, below their button. */
@Component({
  selector: 'sl-filters-form-popover',
  imports: [FilterFieldsComponent, SlBottomSheetComponent, SlBtnComponent],
  templateUrl: './filters-form-popover-component.html',
  styleUrl: './filters-form-popover-component.css',
})
export class FiltersFormPopoverComponent extends FiltersFormDraft {}
