export { FitGridTileDirective, SlFitGridComponent } from './sl-fit-grid-component.ts';
