export { ToggleGroupComponent, type ToggleGroupOption } from './toggle-group-component.ts';
