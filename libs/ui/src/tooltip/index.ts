export { SlAdvancedTooltipComponent } from './sl-advanced-tooltip-component.ts';
