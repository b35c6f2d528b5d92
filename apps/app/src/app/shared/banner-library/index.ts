export { GROUP_BANNERS } from './banner-category-stats-service.ts';
/** @public */
export { BANNER_CATEGORIES, BannerCategoryStatsService } from './banner-category-stats-service.ts';
/** @public */
export { createBannerLibraryDataSource } from './banner-library-service.ts';
