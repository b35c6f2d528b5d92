export { type EmptyStateIcon, SlEmptyStateComponent } from './sl-empty-state-component.ts';
