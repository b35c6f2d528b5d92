export { type CrudFormConfig, type CrudFormState, createCrudForm } from './create-crud-form.ts';
export { SlCrudFormActionsComponent } from './sl-crud-form-actions-component.ts';
export { toFormValue } from './to-form-value.ts';
