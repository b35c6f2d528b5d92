import { computed, inject, linkedSignal, signal } from '@angular/core';
import { rxResource } from '@angular/core/rxjs-interop';
import { of, switchMap, tap, timer } from 'rxjs';
import { FailureService } from '#ui/failure/failure-service.ts';
import { MentionSearchService } from './mention-search-service.ts';
import { MentionMessages } from './mention.ts';

const TYPING_PAUSE = 250;
const MOST_SHOWN = 6;

let lists = 0;

/** The suggestions for one field. Create it in an injection context. */
export class MentionSuggestions {
  private readonly failures = inject(FailureService);
  private readonly search = inject(MentionSearchService);

  readonly listId = `sl-mention-list-${lists++}`;
  /** The text after the "@". Undefined while no mention is being typed. */
  readonly text = signal<string | undefined>(undefined);
  /** Whether the sentence may have gone on after the name. */
  readonly hasSpace = computed(() => !!this.text()?.includes(' '));

  private readonly found = rxResource({
    params: computed(() => this.text()?.trimEnd()),
    stream: ({ params: text }) =>
      text
        ? timer(TYPING_PAUSE).pipe(
            switchMap(() => this.search.findMentionables(text)),
            tap({ error: this.failures.report }),
          )
        : of([]),
  });

  readonly isLoading = this.found.isLoading;
  readonly items = computed(() =>
    this.found.hasValue() ? this.found.value().slice(0, MOST_SHOWN) : [],
  );
  private readonly isOver = computed(
    () => this.hasSpace() && !this.isLoading() && !this.items().length,
  );
  readonly isOpen = computed(() => this.text() !== undefined && !this.isOver());
  readonly activeIndex = linkedSignal({ source: this.items, computation: () => 0 });
  readonly active = computed(() => this.items().at(this.activeIndex()));
  readonly status = computed(() => {
    if (!this.text()) return MentionMessages.TYPE_A_NAME;
    if (this.isLoading()) return MentionMessages.SEARCHING;
    if (this.found.error()) return MentionMessages.SEARCH_FAILED;
    const count = this.items().length;
    return count ? MentionMessages.MATCHES(count) : MentionMessages.NO_MATCHES;
  });

  /** Searches for the text, unless its beginning has already turned out to be no name. */
  follow(text: string | undefined): void {
    if (!this.isOver() || !text?.startsWith(this.text()!)) this.text.set(text);
  }

  optionId(index: number): string {
    return `${this.listId}-${index}`;
  }

  move(step: number): void {
    const count = this.items().length;
    if (count) this.activeIndex.update(index => (index + step + count) % count);
  }
}
