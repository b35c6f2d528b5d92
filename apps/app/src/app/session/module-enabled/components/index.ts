export { SlModuleEnabledDirective } from '../sl-module-enabled-directive.ts';
