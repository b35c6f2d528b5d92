export { SlBannerPreviewComponent, loadHeadlineFont } from './sl-banner-preview-component.ts';
