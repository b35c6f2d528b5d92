import { Directive, computed, debounced, effect, inject, input, resource } from '@angular/core';
import { type Place, type PlaceKind, Places } from '#platform/places/places.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { PlaceMessages } from './place-messages.ts';

const QUIET_TIME = 300;

/** Lets a select find places anywhere while the user types. Its value is the place. */
@Directive({ selector: 'sl-form-select[slPlaceSearch]', exportAs: 'slPlaceSearch' })
export class PlaceSearchDirective {
  private readonly places = inject(Places);
  private readonly select = inject<FormSelectComponent<Place | null>>(FormSelectComponent);
  private readonly failures = inject(FailureService);

  readonly kind = input.required<PlaceKind>({ alias: 'slPlaceSearch' });

  private readonly text = debounced(this.select.searchInput, QUIET_TIME);
  private readonly found = resource({
    params: () => ({ kind: this.kind(), text: this.text.value().trim() }),
    loader: async ({ params: { kind, text } }) => (text ? this.places.search(kind, text) : []),
  });

  /** Explains why the search found nothing. Undefined before the first search. */
  readonly notFoundText = computed(() => {
    if (this.found.error()) return PlaceMessages.FAILED;
    if (!this.text.value().trim()) return undefined;
    return this.kind() === 'school' ? PlaceMessages.UNKNOWN_SCHOOL : PlaceMessages.UNKNOWN;
  });

  constructor() {
    this.select.searchesElsewhere.set(true);
    effect(() => this.found.error() && this.failures.report(this.found.error()));
    effect(() => this.select.loading.set(this.text.isLoading() || this.found.isLoading()));
    effect(() => {
      const found = this.found.hasValue() ? this.found.value() : [];
      // Keeps the selected place among the options.
      const chosen = this.select.value();
      const places = chosen && !this.text.value().trim() ? [chosen] : found;
      this.select.options.set(
        places.map(place => ({
          label: place.displayName,
          contextLabel: place.formattedAddress,
          value: place,
        })),
      );
    });
  }
}
