export { LayoutNavigationBarComponent } from '../layout-navigation-bar-component.ts';
