export { DateSeparatorService } from './date-separator-service.ts';
export { SlDateSeparatorComponent } from './sl-date-separator-component.ts';
