import { Component, type ResourceStatus, booleanAttribute, computed, input } from '@angular/core';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';
import { SlFailureComponent } from './sl-failure-component.ts';

/** An Angular resource, or a service with the same members. */
interface Loadable {
  readonly isLoading: () => boolean;
  readonly error: () => unknown;
  readonly status?: () => ResourceStatus;
  reload(): unknown;
}

/**
 * Shows a spinner while a resource loads, and `sl-failure` if it fails. It takes no space when
 * there is a value, even during a refresh. Put it above the content. Projected content, such as a
 * skeleton, replaces the spinner.
 */
@Component({
  selector: 'sl-load-status',
  imports: [SlFailureComponent, SlSpinnerComponent],
  template: `
    @switch (state()) {
      @case ('loading') {
        <ng-content><sl-spinner /></ng-content>
      }
      @case ('failed') {
        <sl-failure
          [error]="source().error()"
          [failed]="failed()"
          (retry)="source().isLoading() || source().reload()"
        />
      }
    }
  `,
  styles: `
    :host {
      display: block;
    }
    :host([hidden]) {
      display: none;
    }
    /* Appears after a delay, so that a quick answer shows no spinner. */
    sl-spinner {
      display: block;
      margin: 2rem auto;
      opacity: 1;
      transition: opacity 0s 300ms;
      @starting-style {
        opacity: 0;
      }
    }
  `,
  host: { '[hidden]': '!state()' },
})
export class SlLoadStatusComponent {
  readonly source = input.required<Loadable>();
  /** What failed, such as "The people could not be loaded". The reason is appended. */
  readonly failed = input.required<string>();
  /** Shows only failures, for a screen with its own loading state. */
  readonly failureOnly = input(false, { transform: booleanAttribute });

  protected readonly state = computed(() => {
    const source = this.source();
    if (!source.isLoading()) return source.error() ? 'failed' : undefined;
    const isRefreshing = source.status?.() === 'reloading' && !source.error();
    return isRefreshing || this.failureOnly() ? undefined : 'loading';
  });
}
