// Code that the user probably needs next. Letters typed into the search would be lost while its code loads.
void Promise.allSettled([
  import('../community/content-search/content-search-results-component.ts'),
  import('../shell/search/global-search-portal-component.ts'),
]);

/** Stands for the file with everything that several pages share, into which the build merges it. */
export { FormSelectComponent } from '#ui/select/form-select-component.ts';
