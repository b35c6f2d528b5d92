import { Service, type WritableSignal, inject } from '@angular/core';
import { Router } from '@angular/router';
import { PeopleSelectorService } from '#app/shared/people-selector/people-selector-service.ts';

interface Choice {
  /** Of the assigner. */
  readonly url: string;
  readonly selector: string;
  readonly periodIndex: number;
  readonly itemId: number;
  readonly draft: WritableSignal<unknown> | undefined;
}

/** What was entered, while the people selector is open: who goes back from there finds it again. */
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
