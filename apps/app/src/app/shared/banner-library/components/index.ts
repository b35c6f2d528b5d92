export { SlBannerCategorySelectComponent } from '../sl-banner-category-select-component.ts';
export { SlBannerSelect2Component } from '../sl-banner-select2-component.ts';
