export {
  type CrudAction,
  type CrudFormConfig,
  type CrudFormState,
  createCrudForm,
} from './create-crud-form.ts';
export { injectOverlayOutcome } from './inject-overlay-outcome.ts';
export { SlCrudFormActionsComponent } from './sl-crud-form-actions-component.ts';
export { toFormValue } from './to-form-value.ts';
