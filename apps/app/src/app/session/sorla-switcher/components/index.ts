export { SorlaSwitcherDirective } from '../sorla-switcher-directive.ts';
