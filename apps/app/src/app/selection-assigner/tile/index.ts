export { type AssignerTile, SaTileComponent } from './sa-tile-component.ts';
