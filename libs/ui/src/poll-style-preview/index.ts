export { SlPollStylePreviewComponent } from './sl-poll-style-preview-component.ts';
