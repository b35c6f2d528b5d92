import { Component } from '@angular/core';
import { SlBtnComponent } from '../button/index.ts';
import { SlBottomSheetComponent } from '../sheet/index.ts';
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
