/*
 * Sends the entered value to the publisher service and writes the messages of the returned stream
 * into a log. The run signal holds the open stream and decides whether the button starts or stops,
 * so at most one run is active at a time. A run ends through completion, an error, the stop button
 * or leaving the page, and each of these empties the signal.
 */
import { Component, DestroyRef, inject, signal } from '@angular/core';
import type { RepublishResponse } from '#generated/post';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlExpansionPanelComponent } from '#ui/expansion-panel/sl-expansion-panel-component.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlSpinnerComponent } from '#ui/spinner/sl-spinner-component.ts';
import type { MessageStream } from '#wire/client/grpc-client.ts';
import { DevMessages } from './dev-messages.ts';
import { OutputLog } from './output-log.ts';
import { PublisherService } from './publisher-service.ts';

/** Makes the backend publish content, a Sorla or another target again, and shows its messages. */
@Component({
  selector: 'sl-admin-tools',
  imports: [FormTextInputComponent, SlBtnComponent, SlExpansionPanelComponent, SlSpinnerComponent],
  template: `
    <form (submit)="$event.preventDefault(); submit()">
      <sl-form-text-input
        required
        name="hash"
        autoComplete="off"
        [label]="messages.REPUBLISH_VALUE"
        [hint]="messages.REPUBLISH_HINT"
        [(value)]="hash"
      />
      <sl-btn
        attrType="submit"
        [variant]="run() ? 'outlined' : 'filled'"
        [disabled]="!hash() && !run()"
        >{{ run() ? messages.STOP : messages.REPUBLISH }}</sl-btn
      >
      @if (run()) {
        <sl-spinner />
      }
    </form>
    @for (page of log.outputPages(); track $index) {
      <details [slExpansionPanel]="messages.EARLIER_OUTPUT($index + 1)">
        <pre>{{ page }}</pre>
      </details>
    }
    <pre role="log" tabindex="0" [attr.aria-label]="messages.OUTPUT">{{ log.output() }}</pre>
  `,
  styles: `
    form {
      display: flex;
      align-items: start;
      gap: 0.75rem;
    }
    sl-form-text-input {
      flex: 1;
    }
    sl-btn {
      margin-top: 0.25rem;
    }
    pre {
      white-space: pre-wrap;
      overflow-wrap: anywhere;
    }
  `,
})
export default class SlAdminToolsComponent {
  private readonly publisher = inject(PublisherService);

  protected readonly messages = DevMessages;
  protected readonly log = new OutputLog();
  protected readonly hash = signal('');
  /**
   * Undefined means that nothing is running. Each way to end a run has to reset it, or the button
   * would keep offering to stop.
   */
  protected readonly run = signal<MessageStream<RepublishResponse> | undefined>(undefined);

  constructor() {
    // The stream doesn't depend on the view, so it must be closed when the page is left.
    inject(DestroyRef).onDestroy(() => this.cancel());
  }

  /**
   * The same button submits the form in both states, so a submit during a run means stop.
   */
  protected submit(): void {
    if (this.run()) this.cancel();
    else this.republish();
  }

  private republish(): void {
    const run = this.publisher.republish(this.hash());
    // Stored before subscribing. If the stream ended during the subscription, finish could still
    // clear the signal, whereas a later set would bring back the ended run.
    this.run.set(run);
    this.log.clear();
    run.subscribe({
      // The leading space sets messages of the backend apart from the lines that finish adds.
      next: ({ message }) => this.log.appendOutput(` ${message}`),
      error: (error: Error) => this.finish(`[ERROR] ${error.message}`),
      complete: () => this.finish('[DONE] Connection has closed'),
    });
  }

  /**
   * The log puts new lines on top, so the outcome appears above the messages, between two rules.
   */
  private finish(outcome: string): void {
    for (const line of ['---', outcome, '---']) this.log.appendOutput(line);
    this.run.set(undefined);
  }

  /**
   * Does nothing to the log, so the output received so far stays readable. Without a run, the call
   * has no effect.
   */
  private cancel(): void {
    this.run()?.close();
    this.run.set(undefined);
  }
}
