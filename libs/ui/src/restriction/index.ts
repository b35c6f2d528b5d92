export { FormRestrictionInputComponent } from './form-restriction-input-component.ts';
export { RESTRICTION_TAB_LIST, type RestrictionValue } from './restriction-kinds.ts';
