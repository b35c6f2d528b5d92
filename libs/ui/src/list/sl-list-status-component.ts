import { Component, input, output } from '@angular/core';
import { SlBtnComponent } from '../button/index.ts';
import { SlSpinnerComponent } from '../spinner/index.ts';
import { ListStatusMessages, PagedScrollerMessages } from './list-messages.ts';
import type { ListSource } from './list-source.ts';

/** Stands at the end of a list: tells that more is on its way, or why it could not be had. */
@Component({
  selector: 'sl-list-status',
  imports: [SlBtnComponent, SlSpinnerComponent],
  template: `
    @if (source().error(); as error) {
      <p role="alert">
        {{ errorText()(error) }}
        <sl-btn variant="text" (pressed)="retry.emit()">{{ messages.RETRY }}</sl-btn>
      </p>
    } @else if (source().isFrontLoading()) {
      <sl-spinner />
    }
  `,
  styles: `
    :host {
      display: grid;
      justify-items: center;
    }
    p {
      padding: 1rem;
      text-align: center;
      color: var(--sl-text-muted);
    }
    /* What loads at once shows nothing. */
    sl-spinner {
      margin: 1rem;
      animation-delay: 300ms;
    }
  `,
})
export class SlListStatusComponent {
  readonly source = input.required<ListSource<unknown>>();
  readonly errorText = input<(error: unknown) => string>(() => PagedScrollerMessages.FETCH_ERROR);
  readonly retry = output();

  protected readonly messages = ListStatusMessages;
}
