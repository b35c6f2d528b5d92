export { BreadcrumbService } from './breadcrumb-service.ts';
export type { Breadcrumb, SecondaryNavigationItem } from './secondary-navigation-item.ts';
export { NavigationService } from './navigation-service.ts';
export { PrimaryNavigationService } from './primary-navigation-service.ts';
