// The search and an opened post have a field that users type into at once. Letters typed while its code loads
// would be lost.
export {};

void Promise.allSettled([
  // The build merges it into the last of the files that several pages share, which needs the others.
  import('../community/composer/composer-routes.ts'),
  import('../community/content-search/content-search-results-component.ts'),
  import('../shell/search/global-search-portal-component.ts'),
  import('../community/content-cards/content-view-routes.ts'),
  import('../community/content-cards/view/content-view-component.ts'),
  import('../community/content-cards/long-cards.ts'),
]);
