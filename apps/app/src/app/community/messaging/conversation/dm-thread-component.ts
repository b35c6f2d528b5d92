import {
  Component,
  ElementRef,
  afterEveryRender,
  computed,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import type { ImageReference } from '#ui/asset/image-url.ts';
import { SlPictureLightboxComponent } from '#ui/lightbox/sl-picture-lightbox-component.ts';
import { SlVirtualRowDirective } from '#ui/list/sl-virtual-row-directive.ts';
import { injectVirtualRows } from '#ui/list/inject-virtual-rows.ts';
import { MessagingMessages } from '../messaging-messages.ts';
import type { DirectMessage } from '../conversation.ts';
import { DmConversationMessageComponent } from './dm-conversation-message-component.ts';
import { groupMessageRuns } from './group-message-runs.ts';

/** Within this many pixels of the end, the reader counts as being at the newest message. */
const NEAR_END = 24;

/** The messages of a conversation. It follows new messages, unless the user has scrolled up. */
@Component({
  selector: 'sl-dm-thread',
  imports: [DmConversationMessageComponent, SlPictureLightboxComponent, SlVirtualRowDirective],
  template: `
    <div #container role="list" [style.padding-bottom.px]="rows.rest()">
      @for (row of rows.items(); track row.key) {
        @let item = entries()[row.index]!.item;
        <div
          role="listitem"
          [slVirtualRow]="rows"
          [index]="row.index"
          [style.margin-top.px]="row.gap"
        >
          <sl-dm-conversation-message
            [message]="item.message"
            [isRunHead]="item.isRunHead"
            [alwaysShowAuthor]="alwaysShowAuthor()"
            (openImage)="pictures.set($event.pictures); lightbox.open($event.index)"
            (resend)="resend.emit(item.message.id)"
          />
        </div>
      }
    </div>
    <sl-picture-lightbox #lightbox [pictures]="pictures()" [caption]="texts.IMAGE" />
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      padding: 0.25rem 1.5rem 1rem;
      overflow: auto;
      overflow-anchor: none;
      overscroll-behavior: contain;
      outline-offset: -2px;
    }
    [role='list'] {
      display: flex;
      flex: none;
      flex-direction: column;
      margin-top: auto;
    }
    @media (width < 600px) {
      :host {
        padding-inline: 1rem;
      }
    }
  `,
  host: {
    role: 'region',
    tabindex: '0',
    '[attr.aria-label]': 'texts.MESSAGES',
    '(wheel)': 'isReaderMoving = true',
    '(pointerdown)': 'isReaderMoving = true',
    '(keydown)': 'isReaderMoving = true',
    '(scroll)': 'notePosition()',
  },
})
export class DmThreadComponent {
  readonly messages = input.required<readonly DirectMessage[]>();
  readonly alwaysShowAuthor = input(false);
  readonly resend = output<number>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly container = viewChild.required<ElementRef<HTMLElement>>('container');
  private isAtEnd = true;
  private lastPosition = 0;
  /**
   * The list also moves by itself while its rows are measured. Only movements by the user count as
   * scrolling up.
   */
  protected isReaderMoving = false;

  protected readonly texts = MessagingMessages;
  protected readonly pictures = signal<readonly ImageReference[]>([]);
  protected readonly entries = computed(() =>
    groupMessageRuns(this.messages()).map(item => ({ item, itemId: `${item.message.id}` })),
  );
  protected readonly rows = injectVirtualRows({
    entries: this.entries,
    estimatedSize: 72,
    bufferAmount: () => 5,
    container: () => this.container().nativeElement,
    scroller: () => this.host,
  });

  constructor() {
    afterEveryRender({
      mixedReadWrite: () => {
        this.notePosition();
        if (this.isAtEnd) this.scrollToEnd();
      },
    });
  }

  scrollToEnd(): void {
    this.isAtEnd = true;
    this.host.scrollTop = this.host.scrollHeight;
    this.lastPosition = this.host.scrollTop;
  }

  /**
   * Stops following new messages when the reader scrolls up. Rows that are added or change their
   * height also move the position, but don't count.
   */
  protected notePosition(): void {
    const { scrollTop, scrollHeight, clientHeight } = this.host;
    if (scrollHeight - scrollTop - clientHeight <= NEAR_END) this.isAtEnd = true;
    else if (scrollTop < this.lastPosition && this.isReaderMoving) this.isAtEnd = false;
    this.lastPosition = scrollTop;
  }
}
