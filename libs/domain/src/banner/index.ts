export { BannerType } from './banner-type.ts';
