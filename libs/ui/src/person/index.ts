export { SlPersonListElement } from './sl-person-list-element.ts';
export { type DisplayedPerson, SlPersonMinimalComponent } from './sl-person-minimal-component.ts';
