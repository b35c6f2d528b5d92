export { SlFixedDirective } from './sl-fixed-directive.ts';
