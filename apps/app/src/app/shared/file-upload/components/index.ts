export { SlFileLinkComponent } from '../sl-file-link-component.ts';
