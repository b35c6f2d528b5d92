export { KnownEmailComponent } from './known-email-component.ts';
export { PasswordInputComponent } from './password-input-component.ts';
export { SaveState } from './save-state.ts';
export { SlEmailComponent } from './sl-email-component.ts';
export { SlInlineEditInputComponent } from './sl-inline-edit-input-component.ts';
export { SlPinInputComponent } from './sl-pin-input-component.ts';
