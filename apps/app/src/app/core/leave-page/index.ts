export { type PreventsNavigation, preventNavigationGuard } from './prevent-navigation-guard.ts';
