import { Injector, type Provider, inject } from '@angular/core';
import { CATEGORIES } from '#ui/source/categories.ts';

/** Provides the options of the category selects. The service loads with the first of them. */
export const provideCategories = (): Provider => ({
  provide: CATEGORIES,
  useFactory:
    (injector = inject(Injector)) =>
    async () =>
      injector.get((await import('./category-service.ts')).CategoryService).getAllCategories(),
});
