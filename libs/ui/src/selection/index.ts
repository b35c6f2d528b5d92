export { type Selection, createSelection } from './create-selection.ts';
