import { computed, signal } from '@angular/core';
import type { PeopleSelectorPerson } from '../people-selector-person.ts';

/** The chosen people, in the order in which they were chosen. A new search doesn't change them. */
export class PeopleSelectorSelection {
  readonly byHash = signal<ReadonlyMap<string, PeopleSelectorPerson>>(new Map());
  private readonly maxSelection: () => number | undefined;

  readonly people = computed(() => [...this.byHash().values()]);
  readonly size = computed(() => this.byHash().size);
  readonly isFull = computed(() => this.size() >= this.limit());

  constructor(maxSelection: () => number | undefined) {
    this.maxSelection = maxSelection;
  }

  isSelected({ personHash }: PeopleSelectorPerson): boolean {
    return this.byHash().has(personHash);
  }

  select(people: readonly PeopleSelectorPerson[]): void {
    const byHash = new Map(this.byHash());
    const limit = this.limit();
    for (const person of people) {
      if (!person.disabled && byHash.size < limit) byHash.set(person.personHash, person);
    }
    this.byHash.set(byHash);
  }

  deselect(hashes: readonly string[]): void {
    const byHash = new Map(this.byHash());
    for (const hash of hashes) byHash.delete(hash);
    this.byHash.set(byHash);
  }

  clear(): void {
    this.byHash.set(new Map());
  }

  private limit(): number {
    const most = this.maxSelection() ?? 0;
    return most > 0 ? most : Infinity;
  }
}
