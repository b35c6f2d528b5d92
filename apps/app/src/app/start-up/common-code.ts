// The search and an opened post have a field that users type into at once. Letters typed while its code loads
// would be lost.
void Promise.allSettled([
  import('../community/content-search/content-search-results-component.ts'),
  import('../shell/search/global-search-portal-component.ts'),
  import('../community/content-cards/content-view-routes.ts'),
  import('../community/content-cards/view/content-view-component.ts'),
  import('../community/content-cards/long-cards.ts'),
]);

/** Stands for the file with everything that several pages share, into which the build merges it. */
export { FormSelectComponent } from '#ui/select/form-select-component.ts';
