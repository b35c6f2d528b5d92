export {
  PREVENT_NAVIGATION_HANDLED,
  type PreventsNavigation,
  preventNavigationGuard,
} from './prevent-navigation-guard.ts';
