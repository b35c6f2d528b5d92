import { computed, signal } from '@angular/core';
import type { PeopleSelectorPerson } from '../people-selector-person.ts';

type Search = () => Promise<readonly PeopleSelectorPerson[]>;

interface State {
  readonly status: 'idle' | 'loading' | 'loaded' | 'failed';
  readonly people: readonly PeopleSelectorPerson[];
  readonly error?: unknown;
}

const IDLE: State = { status: 'idle', people: [] };

/**
 * The people whom the last search found. They stay visible while the next search runs. Only the
 * latest search counts.
 */
export class PeopleSelectorResults {
  private readonly state = signal(IDLE);
  private latest: Promise<readonly PeopleSelectorPerson[]> | undefined;

  readonly status = computed(() => this.state().status);
  readonly isLoading = computed(() => this.status() === 'loading');
  readonly people = computed(() => this.state().people);
  readonly error = computed(() => this.state().error);

  async load(search: Search): Promise<void> {
    this.state.update(({ people }) => ({ status: 'loading', people }));
    const running = (this.latest = Promise.resolve().then(search));
    const state = await running.then(
      (people): State => ({ status: 'loaded', people }),
      (error: unknown): State => ({ status: 'failed', people: [], error }),
    );
    if (this.latest === running) this.state.set(state);
  }

  /** Waits for the running search and returns its people. Rejects if the search failed. */
  async settled(): Promise<readonly PeopleSelectorPerson[]> {
    return (await this.latest) ?? [];
  }

  reset(): void {
    this.latest = undefined;
    this.state.set(IDLE);
  }
}
