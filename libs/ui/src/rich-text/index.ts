export { SlTextareaComponent } from './sl-textarea-component.ts';
