export { SlFocusSelectTextDirective } from './sl-focus-select-text-directive.ts';
