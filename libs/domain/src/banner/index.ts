export { BannerType } from './banner-type.ts';
export { withHeadlineSizes } from './with-headline-sizes.ts';
