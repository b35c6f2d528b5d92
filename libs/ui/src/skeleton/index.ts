export { SlPlaceholderCardComponent } from './sl-placeholder-card-component.ts';
export {
  SlPlaceholderAvatarComponent,
  SlPlaceholderButtonComponent,
  SlPlaceholderHeaderComponent,
  SlPlaceholderTextComponent,
} from './sl-placeholder-shapes.ts';
export { SlPlaceholderSkeletonComponent } from './sl-placeholder-skeleton-component.ts';
