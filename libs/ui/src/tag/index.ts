export {
  SlTagComponent,
  type SlTagColor,
  type SlTagSize,
  type SlTagType,
} from './sl-tag-component.ts';
