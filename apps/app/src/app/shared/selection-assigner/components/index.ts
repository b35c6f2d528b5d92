export { type AssignerTile, SaTileComponent } from '../tile/sa-tile-component.ts';
