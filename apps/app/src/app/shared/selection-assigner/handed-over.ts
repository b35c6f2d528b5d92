import { Service, type WritableSignal, inject } from '@angular/core';
import { Router } from '@angular/router';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';

interface Choice {
  /** The URL of the assigner. */
  readonly url: string;
  readonly selector: string;
  readonly periodIndex: number;
  readonly itemId: number;
  readonly draft: WritableSignal<unknown> | undefined;
}

/** Keeps the assigner's input while the people selector is open, for users who go back. */
@Service()
export class HandedOver {
  private choice: Choice | undefined;

  constructor() {
    const router = inject(Router);
    inject(PeopleSelectorService)
      .eventWhen('after-closed')
      .subscribe(() => {
        if (router.url !== this.choice?.url) this.choice = undefined;
      });
  }

  keep(choice: Choice): void {
    this.choice = choice;
  }

  take(): Choice | undefined {
    const { choice } = this;
    this.choice = undefined;
    return choice;
  }
}
