export { FormCheckboxComponent } from './form-checkbox-component.ts';
