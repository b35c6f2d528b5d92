export { BreadcrumbService } from './breadcrumb-service.ts';
export type { Breadcrumb, SecondaryNavigationItem } from './secondary-navigation-item.ts';
export { LayoutNavigationTexts } from './layout-navigation-texts.ts';
export { NavigationService } from './navigation-service.ts';
export { PrimaryNavigationService } from './primary-navigation-service.ts';
