export { ToggleStrongComponent } from './toggle-strong-component.ts';
