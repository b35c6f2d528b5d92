import {
  Component,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  output,
} from '@angular/core';
import { SystemAlertComponent } from '../alert/system-alert-component.ts';
import { FailureMessages } from '../failure/failure-messages.ts';
import { FailureService } from '../failure/failure-service.ts';
import { canRetry, withReason } from '../failure/failure-reason.ts';
import { retryWithLists } from '../stream-manager/retry-with-lists.ts';

/**
 * Shows a failure within a page, with its reason and "Try again", and tries again by itself when the
 * connection returns. It also reports the error. For a resource, use `sl-load-status`.
 */
@Component({
  selector: 'sl-failure',
  imports: [SystemAlertComponent],
  template: `
    <sl-system-alert
      type="error"
      role="alert"
      [message]="message()"
      [buttonText]="retryLabel()"
      (dismissSnackbar)="retry.emit()"
    />
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class SlFailureComponent {
  readonly error = input.required<unknown>();
  /** What failed, such as "The people could not be loaded". The reason is appended. */
  readonly failed = input.required<string>();
  /** Set this if only the user may try again, as for a video, which would start to play unasked. */
  readonly manual = input(false, { transform: booleanAttribute });

  readonly retry = output();

  protected readonly message = computed(() => withReason(this.failed(), this.error()));
  protected readonly retryLabel = computed(() =>
    canRetry(this.error()) ? FailureMessages.TRY_AGAIN : undefined,
  );

  constructor() {
    const failures = inject(FailureService);
    effect(() => failures.report(this.error()));
    retryWithLists(
      () => !this.manual(),
      () => this.retry.emit(),
    );
  }
}
