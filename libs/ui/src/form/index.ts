export { FieldControlDirective } from './field-control-directive.ts';
export { CHECK_RUNNING, FormControlBase } from './form-control-base.ts';
export { FormErrorComponent } from './form-error-component.ts';
export { FormErrorMessages, FormFieldMessages } from './form-error-messages.ts';
export { FormFieldComponent } from './form-field-component.ts';
export { FormTextInputComponent } from './form-text-input-component.ts';
export { makeInputErrorMessage } from './make-input-error-message.ts';
export { TextControlDirective } from './text-control-directive.ts';
export { refuseField } from './refuse-field.ts';
