export { type CrudFormConfig, type CrudFormState, createCrudForm } from './create-crud-form.ts';
export { toFormValue } from './to-form-value.ts';
