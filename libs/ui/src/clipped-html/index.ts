export { SlClippedHtmlComponent } from './sl-clipped-html-component.ts';
