export { UgcLinksContentDirective } from './ugc-links-content-directive.ts';
