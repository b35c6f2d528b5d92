import {
  Component,
  type TemplateRef,
  booleanAttribute,
  computed,
  contentChild,
  effect,
  inject,
  input,
  output,
  untracked,
} from '@angular/core';
import type { FilterObject } from '#wire/live-list/to-stream-filter.ts';
import { createClientStreamControl } from '#wire/live-list/create-client-stream-control.ts';
import { StreamManager } from '../stream-manager/stream-manager.ts';
import { StreamScrollerMessages } from './list-messages.ts';
import { SlListStatusComponent } from './sl-list-status-component.ts';
import { SlStreamItemDirective, SlTableStreamHeaderDirective } from './sl-stream-item-directive.ts';
import { SlVirtualFeedComponent } from './sl-virtual-feed-component.ts';
import { SlVirtualTableComponent } from './sl-virtual-table-component.ts';

type ClientStreamControl = ReturnType<typeof createClientStreamControl<unknown>>;
type Calls = Parameters<typeof createClientStreamControl<unknown>>;

/** Shows a service's live list as a feed, as tiles or, with a `slTableStreamHeader`, as a table. */
@Component({
  selector: 'sl-stream-scroller, sl-table-stream-scroller',
  imports: [SlListStatusComponent, SlVirtualFeedComponent, SlVirtualTableComponent],
  templateUrl: './sl-stream-scroller-component.html',
  styles: `
    :host {
      display: block;
    }
    /* Removes the space before the first and after the last item. */
    :host(.sl-trimmed) sl-virtual-feed {
      margin-block: calc(-1 * var(--feed-item-margin-vert, 4px));
    }
  `,
  host: { '[class.sl-trimmed]': 'slTrimmed()' },
})
export class SlStreamScrollerComponent<Client extends object> {
  readonly service = input<Client>();
  /** The names of the client's methods that stream the list and control the stream. */
  readonly rpcStream = input<keyof Client>();
  readonly rpcControl = input<keyof Client>();
  readonly filter = input<FilterObject>();
  /** Converts each item for the template. */
  readonly itemMapper = input<(item: unknown) => unknown>();
  /** The name under which `StreamManager` can reload the list. */
  readonly slStreamControl = input('');
  /** Clears the list before it reloads. */
  readonly clearOnRestart = input(false, { transform: booleanAttribute });
  readonly bufferAmount = input(5);
  readonly loadThreshold = input(5);

  readonly slTrimmed = input(false, { transform: booleanAttribute });
  readonly grid = input(false, { transform: booleanAttribute });
  readonly horizontal = input(false, { transform: booleanAttribute });
  readonly extraHeadItems = input<readonly TemplateRef<unknown>[]>([]);
  readonly extraTailItems = input<readonly TemplateRef<unknown>[]>([]);
  readonly hideExtraItemsOnEmptyStream = input(false, { transform: booleanAttribute });
  readonly fullWidthOnEmptyStream = input(false, { transform: booleanAttribute });

  readonly streamControlCreated = output<ClientStreamControl>();

  readonly stream = computed(() => {
    const [calls, control, stream] = [this.service(), this.rpcControl(), this.rpcStream()];
    if (!calls || !control || !stream) return undefined;
    return createClientStreamControl(
      calls[control] as Calls[0],
      calls[stream] as Calls[1],
      untracked(this.filter),
      untracked(this.itemMapper),
    );
  });
  readonly isStreamEmpty = computed(() => {
    const stream = this.stream();
    return !!stream?.frontExhausted() && !stream.entries().length && !stream.error();
  });

  protected readonly item = contentChild.required(SlStreamItemDirective);
  protected readonly header = contentChild(SlTableStreamHeaderDirective);
  protected readonly showsExtraItems = computed(
    () => !(this.hideExtraItemsOnEmptyStream() && this.isStreamEmpty()),
  );

  constructor() {
    const streamManager = inject(StreamManager);
    effect(onCleanup => {
      const stream = this.stream();
      if (!stream) return;
      onCleanup(stream.close);
      untracked(() => {
        stream.seekFront();
        this.streamControlCreated.emit(stream);
      });
    });
    effect(() => {
      const [stream, filter] = [this.stream(), this.filter()];
      untracked(() => stream?.updateFilter(filter ?? {}, { clear: this.clearOnRestart() }));
    });
    effect(onCleanup => {
      const restart = (options?: { clear: boolean }) => this.restartStream(options?.clear);
      onCleanup(streamManager.register({ restart }, this.slStreamControl()));
    });
  }

  restartStream(clear = this.clearOnRestart()): void {
    this.stream()?.restart({ clear });
  }

  protected readonly errorText = (error: unknown): string =>
    (error as Error).name === 'NetworkError'
      ? StreamScrollerMessages.NETWORK_ERROR
      : StreamScrollerMessages.GRPC_ERROR;
}
