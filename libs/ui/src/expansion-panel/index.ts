export { SlExpansionPanelComponent } from './sl-expansion-panel-component.ts';
