import { Injector, type Signal, computed, debounced, inject, resource } from '@angular/core';
import type { FormSelectOption } from '../select/form-select-option.ts';
import { type FoundPerson, PeopleSearch } from '../source/people-search.ts';
import { MultiPersonSearchMessages } from './multi-person-search-messages.ts';

/**
 * Starts a search when typing has paused for `wait` milliseconds. An undefined text searches
 * nothing.
 */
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
    error: found.error,
    retry: () => found.reload(),
  };
}

/**
 * Returns options for selected people. For people known only by their hash, the name is fetched.
 * Until it arrives, or if that fails, a placeholder keeps the person in the selection.
 */
export function namePeople(people: () => readonly FoundPerson[]) {
  const injector = inject(Injector);
  const unnamed = computed(
    () => people().flatMap(person => (toPersonOption(person).label ? [] : person.hash)),
    { equal: (before, now) => before.join() === now.join() },
  );
  const details = resource({
    params: () => (unnamed().length ? unnamed() : undefined),
    loader: ({ params }) => injector.get(PeopleSearch).getPeopleDetails(params),
  });
  return computed(() => {
    const named = details.hasValue() ? details.value() : [];
    const note = details.isLoading() ? '…' : MultiPersonSearchMessages.NAME_UNKNOWN;
    return people().map(person => {
      const option = toPersonOption(named.find(({ hash }) => hash === person.hash) ?? person);
      return option.label ? option : { ...option, label: note };
    });
  });
}

export function toUnnamedPerson(hash: string): FoundPerson {
  return { hash, displayName: '', firstName: '', lastName: '', role: '', badgeIconUrl: '' };
}

export function toPersonOption(person: FoundPerson): FormSelectOption<FoundPerson> {
  const { firstName, lastName, badgeIconUrl } = person;
  return { label: `${firstName} ${lastName}`.trim(), value: person, picture: badgeIconUrl };
}
