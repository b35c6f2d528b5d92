/*
 * Lists each page with its path, its title and a function that imports its code only when called.
 * The menu of the area builds its links from this list and tracks them by path, so a path must be
 * unique.
 */
import { DevMessages } from './dev-messages.ts';

/** The pages of the developer area, in the order of its menu. */
export const DEV_PAGES = [
  {
    path: 'misc',
    title: DevMessages.MISC,
    // Resolves to the module, not the class, so the component has to be its default export. The
    // same holds for the other entries.
    loadComponent: () => import('./sa-dev-misc-component.ts'),
  },
  {
    path: 'networking',
    title: DevMessages.NETWORKING,
    loadComponent: () => import('./sa-dev-networking-component.ts'),
  },
  {
    path: 'tools',
    title: DevMessages.TOOLS,
    loadComponent: () => import('./sl-admin-tools-component.ts'),
  },
  {
    path: 'sitemap',
    title: DevMessages.SITEMAP,
    loadComponent: () => import('./sa-dev-sitemap-component.ts'),
  },
  {
    path: 'styles',
    title: DevMessages.STYLES,
    loadComponent: () => import('./sa-dev-styles-component.ts'),
  },
  {
    path: 'device-info',
    title: DevMessages.DEVICE_INFO,
    loadComponent: () => import('./sa-dev-device-info-component.ts'),
  },
] as const;
