export {
  CONVERSATION_FEED,
  LayoutNavigationBarComponent,
} from './layout-navigation-bar-component.ts';
