export { SlTextComponent } from './sl-text-component.ts';
export { SlTooltipComponent } from './sl-tooltip-component.ts';
export { TEXT_VARIANTS, type TextElement, type TextVariant } from './text-variants.ts';
