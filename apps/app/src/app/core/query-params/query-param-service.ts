import { Service, type Signal, computed, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { ActivatedRoute, type NavigationExtras, Router } from '@angular/router';
import { parseQueryParams, serializeQueryParams } from './query-param-parsers.ts';

/** Keeps the filters of a screen in the URL. Each screen provides its own instance. */
@Service({ autoProvided: false })
export class QueryParamService {
  private readonly route = inject(ActivatedRoute);
  private readonly router = inject(Router);

  /** The URL's current parameters, with the types of the defaults. These may be a signal. */
  useQueryParams<T extends Readonly<Record<string, unknown>>>(defaults: T | (() => T)): Signal<T> {
    const query = toSignal(this.route.queryParams, { requireSync: true });
    return computed(() =>
      parseQueryParams(query(), typeof defaults === 'function' ? defaults() : defaults),
    );
  }

  /** Merges the parameters into those of the URL and adds an entry to the browser's history. */
  async updateQueryParams(
    params: Readonly<Record<string, unknown>>,
    extras: NavigationExtras = {},
  ): Promise<void> {
    await this.router.navigate([], {
      relativeTo: this.route,
      queryParams: serializeQueryParams(params),
      queryParamsHandling: 'merge',
      ...extras,
    });
  }
}
