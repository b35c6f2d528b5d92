export { BANNER_CATEGORIES, BannerCategoryStatsService } from './banner-category-stats-service.ts';
export { createBannerLibraryDataSource } from './banner-library-service.ts';
export { SlBannerCategorySelectComponent } from './sl-banner-category-select-component.ts';
export { SlBannerPreviewComponent, loadHeadlineFont } from './sl-banner-preview-component.ts';
export { SlBannerSelect2Component } from './sl-banner-select2-component.ts';
