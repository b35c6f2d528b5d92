export { SlFailureComponent } from './sl-failure-component.ts';
export { SlLoadStatusComponent } from './sl-load-status-component.ts';
