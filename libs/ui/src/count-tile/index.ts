export { SlCountTileComponent } from './sl-count-tile-component.ts';
