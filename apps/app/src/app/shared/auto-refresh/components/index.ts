export { RefreshControlsComponent } from './refresh-controls-component.ts';
