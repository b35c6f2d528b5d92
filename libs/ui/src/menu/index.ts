export { SlMenuItemComponent } from './sl-menu-item-component.ts';
