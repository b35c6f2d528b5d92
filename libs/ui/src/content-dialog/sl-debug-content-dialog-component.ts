/*
 * Lists the metadata of a content item as label and value pairs and offers two ways to publish
 * again, by context hash or by content hash. The rows are built once from the dialog data, while
 * the buttons are computed again whenever a call starts or ends. Both buttons go through the
 * private `republish`, which calls the function from the dialog data and shows a failure.
 */
import { DIALOG_DATA } from '@angular/cdk/dialog';
import { Component, computed, inject, signal } from '@angular/core';
import { format } from 'date-fns';
import type { ContentMetadata } from '#generated/content_base';
import { type DialogAction, DialogFrameComponent } from '../dialog/dialog-frame-component.ts';
import { FailureService } from '../failure/failure-service.ts';
import { DebugContentMessages as messages } from './content-dialog-messages.ts';

export interface DebugContentDialogData {
  readonly contentMetadata?: ContentMetadata;
  readonly contentContextHash?: string;
  /** Resolves when everything with this hash has been published again. */
  readonly republish: (hash: string) => Promise<unknown>;
}

/** Shows the technical data of a content item to support staff, and lets them publish it again. */
@Component({
  selector: 'sl-debug-content-dialog',
  imports: [DialogFrameComponent],
  template: `
    <sl-dialog-frame [heading]="messages.TITLE" [actions]="actions()">
      <dl>
        @for (row of rows; track row[0]) {
          <dt>{{ row[0] }}</dt>
          <dd>{{ row[1] }}</dd>
        }
      </dl>
    </sl-dialog-frame>
  `,
  styles: `
    dl {
      display: grid;
      grid-template-columns: auto 1fr;
      gap: 0.5rem 1rem;
      margin: 0.5rem 0 0;
    }
    dt {
      color: var(--sl-text-muted);
    }
    dd {
      margin: 0;
      font-weight: 600;
      overflow-wrap: anywhere;
    }
  `,
})
export class SlDebugContentDialogComponent {
  /**
   * Must stay above `rows`: fields are initialized in order, and both the initializer of `rows`
   * and `makeRows` read `this.data`.
   */
  private readonly data = inject<DebugContentDialogData>(DIALOG_DATA);
  private readonly failures = inject(FailureService);
  private readonly isRepublishing = signal(false);

  protected readonly messages = messages;
  /**
   * Not a signal, because the dialog data doesn't change while the dialog is open. Without
   * metadata the list is empty.
   */
  protected readonly rows = this.data.contentMetadata
    ? this.makeRows(this.data.contentMetadata)
    : [];
  /**
   * Both actions read the same `isRepublishing`, so a running call of one also blocks the other.
   */
  protected readonly actions = computed<DialogAction[]>(() => {
    const { contentContextHash, contentMetadata } = this.data;
    return [
      {
        label: messages.REPUBLISH_ONE,
        variant: 'outlined',
        hint: contentContextHash ? messages.REPUBLISH_ONE_HINT : messages.REPUBLISH_ONE_MISSING,
        disabled: !contentContextHash || this.isRepublishing(),
        // The empty string only satisfies the type, since the action is disabled without a hash.
        run: () => void this.republish(contentContextHash ?? ''),
      },
      {
        label: messages.REPUBLISH,
        variant: 'outlined',
        hint: messages.REPUBLISH_HINT,
        disabled: this.isRepublishing(),
        run: () => void this.republish(contentMetadata?.contentHash ?? ''),
      },
    ];
  });

  /**
   * The order here is the order on the screen. The template tracks rows by their label, so two
   * rows must not share one. The optional hashes use `||`, so that an empty string also shows as
   * not available.
   */
  private makeRows(metadata: ContentMetadata): [label: string, value: string][] {
    return [
      [messages.TYPE_STRING, metadata.typeString],
      [messages.CONTENT_CONTEXT_HASH, this.data.contentContextHash ?? ''],
      [messages.CONTENT_HASH, metadata.contentHash],
      [messages.AUTHOR_PERSON_HASH, metadata.authorPersonHash || messages.NOT_AVAILABLE],
      [messages.OWNER_SORLA_HASH, metadata.ownerSorlaHash || messages.NOT_AVAILABLE],
      [messages.OWNER_GROUP_HASH, metadata.ownerGroupHash || messages.NOT_AVAILABLE],
      [messages.PROGRAM_CONTEXT_HASH, metadata.programContextHash || messages.NOT_AVAILABLE],
      [messages.PUBLISH_DATE, formatTimestamp(metadata.publishTimestamp)],
      [messages.UNPUBLISH_DATE, formatTimestamp(metadata.unpublishTimestamp)],
      [messages.PIN_END_DATE, formatTimestamp(metadata.pinEndTimestamp)],
      [messages.STUDIO_CONTENT, metadata.sorlaDesignerContent ? messages.YES : messages.NO],
    ];
  }

  /**
   * Failures are shown and not thrown again, so the actions can ignore the promise. After a
   * success nothing changes here except that the buttons can be used again.
   */
  private async republish(hash: string): Promise<void> {
    this.isRepublishing.set(true);
    try {
      await this.data.republish(hash);
    } catch (error) {
      this.failures.show(messages.REPUBLISH_ERROR, error);
    } finally {
      this.isRepublishing.set(false);
    }
  }
}

/**
 * Expects milliseconds. 0n is falsy and means that there is no date, while 86_400_000n gives "Jan
 * 2nd @ 12:00 AM" in UTC. The text uses the local time zone and leaves out the year. `format`
 * doesn't take a bigint, hence the conversion.
 */
function formatTimestamp(timestamp: bigint): string {
  return timestamp ? format(Number(timestamp), "MMM do '@' h:mm a") : messages.NO_DATE;
}
