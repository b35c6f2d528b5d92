export { SlFailureComponent } from './sl-failure-component.ts';
export { type Loadable, SlLoadStatusComponent } from './sl-load-status-component.ts';
