export { SlStepIndicatorComponent } from './sl-step-indicator-component.ts';
