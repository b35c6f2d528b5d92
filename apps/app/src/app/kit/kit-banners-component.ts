/*
 * Shows the selects for banners and categories and the preview of poll styles, with sample data.
 */
import { Component } from '@angular/core';
import { SlBannerCategorySelectComponent } from '#app/shared/banner-library/sl-banner-category-select-component.ts';
import { SlBannerSelect2Component } from '#app/shared/banner-library/sl-banner-select2-component.ts';
import { SlCategoryHorizontalSelectComponent } from '#ui/category-select/sl-category-horizontal-select-component.ts';
import { SlPollStylePreviewComponent } from '#ui/poll-style-preview/sl-poll-style-preview-component.ts';
import { KIT_BANNERS } from './kit-banners.ts';

/**
 * The providers apply to this component and its children, so their calls reach the sample library
 * while the rest of the application keeps its own transport. The value "noon" is the hash of one
 * of its banners.
 */
@Component({
  selector: 'sl-kit-banners',
  imports: [
    SlBannerCategorySelectComponent,
    SlBannerSelect2Component,
    SlCategoryHorizontalSelectComponent,
    SlPollStylePreviewComponent,
  ],
  providers: KIT_BANNERS,
  template: `
    <sl-banner-select2 value="noon" />
    <sl-banner-category-select multiple allowDeselect />
    <sl-category-horizontal-select multiple categoryType="SORLA_GROUP" [value]="[2]" />
    <sl-poll-style-preview />
  `,
  styleUrl: './kit-section.css',
})
export class KitBannersComponent {}
