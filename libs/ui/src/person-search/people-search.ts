import { type Signal, computed, debounced, inject, resource } from '@angular/core';
import type { FormSelectOption } from '../select/index.ts';
import { type FoundPerson, PeopleSearch } from '../source/index.ts';

/** Searches once the text has rested for `wait` ms; undefined searches nothing. */
export function searchPeople(text: Signal<string | undefined>, wait: number) {
  const peopleSearch = inject(PeopleSearch);
  const settled = debounced(text, wait);
  const found = resource({
    params: () => (text() === undefined ? undefined : settled.value()),
    loader: ({ params }) => peopleSearch.searchPeople(params),
  });
  return {
    people: computed(() => (found.hasValue() && text() !== undefined ? found.value() : [])),
    isLoading: computed(() => text() !== undefined && (settled.isLoading() || found.isLoading())),
    hasFailed: computed(() => !!found.error()),
    retry: () => found.reload(),
  };
}

export function toPersonOption(person: FoundPerson): FormSelectOption<FoundPerson> {
  const { firstName, lastName, badgeIconUrl } = person;
  return { label: `${firstName} ${lastName}`.trim(), value: person, picture: badgeIconUrl };
}
