export { BANNER_CATEGORIES, BannerCategoryStatsService } from './banner-category-stats-service.ts';
export { createBannerLibraryDataSource } from './banner-library-service.ts';
