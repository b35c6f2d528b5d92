/*
 * Renders one of three states from the source's signals: the failure if there is an error,
 * otherwise a spinner during a load, otherwise nothing. It never starts a load itself. A retry
 * goes out as an event, and the parent decides how to load again.
 */
import { Component, input, output } from '@angular/core';
import { SlFailureComponent } from '../load-status/sl-failure-component.ts';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';
import { PagedScrollerMessages } from './list-messages.ts';
import type { ListSource } from './list-source.ts';

/** The end of a list: a spinner while more entries load, or the failure. */
@Component({
  selector: 'sl-list-status',
  imports: [SlFailureComponent, SlSpinnerComponent],
  template: `
    @if (source().error(); as error) {
      <!-- When all lists restart, this one may have begun to load already. -->
      <sl-failure
        [error]="error"
        [failed]="errorText()(error)"
        (retry)="source().error() && retry.emit()"
      />
    } @else if (source().isFrontLoading()) {
      <sl-spinner />
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
      /*
       * Otherwise the browser keeps this in place when the next entries arrive, and carries a reader who
       * waits for them past them all.
       */
      overflow-anchor: none;
    }
    sl-failure {
      justify-self: stretch;
      margin-block: 0.75rem;
    }
    /* Appears after a delay, so that a quick answer shows no spinner. */
    sl-spinner {
      margin: 1rem;
      animation-delay: 300ms;
    }
  `,
})
export class SlListStatusComponent {
  readonly source = input.required<ListSource<unknown>>();
  /**
   * The value is itself a function, so the template calls twice: once to read the input and once
   * to turn the error into text. The default ignores the error.
   */
  readonly errorText = input<(error: unknown) => string>(() => PagedScrollerMessages.FETCH_ERROR);
  readonly retry = output();
}
