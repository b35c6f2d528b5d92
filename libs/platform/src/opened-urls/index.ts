export { OpenedUrls } from './opened-urls.ts';
