export { SlTagCollectionComponent } from './sl-tag-collection-component.ts';
