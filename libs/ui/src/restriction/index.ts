export { FormRestrictionInputComponent } from './form-restriction-input-component.ts';
export { requireCondition } from './require-condition.ts';
export { RESTRICTION_TAB_LIST, type RestrictionValue } from './restriction-kinds.ts';
