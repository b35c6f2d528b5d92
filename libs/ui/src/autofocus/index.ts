export { SlAutofocusDirective } from './sl-autofocus-directive.ts';
