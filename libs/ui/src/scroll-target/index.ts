export { ScrollTargetService } from './scroll-target-service.ts';
export { SlScrollTargetDirective } from './sl-scroll-target-directive.ts';
