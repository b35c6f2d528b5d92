export {
  GenericButtonColorTheme,
  SlGenericButtonComponent,
} from './sl-generic-button-component.ts';
