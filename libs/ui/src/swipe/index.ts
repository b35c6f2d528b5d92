export {
  SlStreamSwipeStackComponent,
  SlStreamSwipeStackHeadDirective,
  SlStreamSwipeStackLoadingDirective,
} from './sl-stream-swipe-stack-component.ts';
export { SlSwipeContainerComponent } from './sl-swipe-container-component.ts';
