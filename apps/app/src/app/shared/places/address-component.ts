import {
  Component,
  booleanAttribute,
  inject,
  input,
  computed,
  model,
  output,
  resource,
} from '@angular/core';
import type { FormValueControl, ValidationError } from '@angular/forms/signals';
import { type Place, Places } from '#platform/places/places.ts';
import { FailureService } from '#ui/failure/failure-service.ts';
import { FormSelectComponent } from '#ui/select/form-select-component.ts';
import { PlaceMessages } from './place-messages.ts';
import { PlaceSearchDirective } from './place-search-directive.ts';
import { PLACES_PROVIDER } from './places-provider.ts';

/** A field that searches for an address. Its value is the place's ID. */
@Component({
  selector: 'sl-address',
  imports: [FormSelectComponent, PlaceSearchDirective],
  providers: [PLACES_PROVIDER],
  template: `
    <sl-form-select
      searchable
      slPlaceSearch="address"
      [placeholder]="label()"
      [notFoundText]="search.notFoundText() ?? messages.ADDRESS_EMPTY"
      [required]="required()"
      [touched]="touched()"
      [errors]="errors()"
      [value]="place()"
      (valueChange)="choose($event)"
      (touch)="touch.emit()"
      #search="slPlaceSearch"
    />
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class AddressComponent implements FormValueControl<string> {
  private readonly failures = inject(FailureService);
  private readonly places = inject(Places);

  readonly value = model('');
  readonly label = input<string>(PlaceMessages.ADDRESS);
  readonly required = input(false, { transform: booleanAttribute });
  readonly touched = input(false);
  readonly errors = input<readonly ValidationError.WithOptionalFieldTree[]>([]);
  readonly touch = output();

  protected readonly messages = PlaceMessages;
  private picked: Place | null = null;
  /** The place for an ID that the form contained from the start. */
  private readonly stored = resource({
    params: () =>
      this.value() && this.value() !== this.picked?.placeId ? this.value() : undefined,
    loader: ({ params: placeId }) =>
      this.places.lookUp(placeId).catch((error: unknown): Place => {
        // The ID is still valid, so the field must not look empty.
        this.failures.report(error);
        return {
          placeId,
          displayName: PlaceMessages.STORED_ADDRESS,
          formattedAddress: '',
          country: '',
        };
      }),
  });
  protected readonly place = computed(() =>
    this.value() === this.picked?.placeId ? this.picked : (this.stored.value() ?? null),
  );

  protected choose(place: Place | null): void {
    this.picked = place;
    this.value.set(place?.placeId ?? '');
  }
}
