/*
 * Fills a select with search results from the backend. The text typed into the select becomes a
 * stream that waits for a pause, asks SorlaSearchService and writes the names and hashes back as
 * options. The loading flag covers both the pause and the call.
 */
import { Directive, inject } from '@angular/core';
import { takeUntilDestroyed, toObservable } from '@angular/core/rxjs-interop';
import { catchError, debounceTime, filter, from, of, switchMap, tap } from 'rxjs';
import { FailureService } from '#ui/failure/failure-service.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { SorlaSearchService } from './sorla-search-service.ts';
import { SorlaSwitcherMessages } from './sorla-switcher-messages.ts';

/**
 * Milliseconds without typing before a search is sent.
 */
const TYPING = 800;

/** Lets a select find any Sorla by its name, for users who may open them all. */
@Directive({ selector: 'sl-form-select[sorlaSwitcher]' })
export class SorlaSwitcherDirective {
  private readonly select = inject<FormSelectComponent<string>>(FormSelectComponent);
  private readonly search = inject(SorlaSearchService);
  private readonly failures = inject(FailureService);

  constructor() {
    this.select.searchesElsewhere.set(true);
    // Blank text is dropped at the start, so clearing the field neither empties the options nor
    // cancels a search under way.
    toObservable(this.select.searchInput)
      .pipe(
        filter(text => !!text.trim()),
        tap(() => this.select.loading.set(true)),
        debounceTime(TYPING),
        // A late answer to an earlier text would show the wrong Sorlas.
        switchMap(text =>
          from(this.search.searchForSorla(text.trim())).pipe(
            catchError((error: unknown) => {
              // Caught inside the inner stream, because an error in the outer one would end the
              // subscription and later typing would find nothing.
              this.failures.show(SorlaSwitcherMessages.SEARCH_FAILED, error);
              return of([]);
            }),
          ),
        ),
        takeUntilDestroyed(),
      )
      .subscribe(sorlas => {
        this.select.options.set(sorlas.map(({ name, hash }) => ({ label: name, value: hash })));
        this.select.loading.set(false);
      });
  }
}
