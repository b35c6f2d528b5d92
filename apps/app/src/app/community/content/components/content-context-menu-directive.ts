import { DestroyRef, Directive, ElementRef, inject, input } from '@angular/core';
import { menuPosition } from '#app/core/loading/menu-position.ts';
import { ContentEvents } from '../content-events.ts';
import { CANCEL_CONTENT_LINK, resolveContentLinkValue, swallow } from './content-link-value.ts';

const LONG_PRESS = 500;
/**
 * How long the card ignores taps after its menu has opened, so that releasing the finger doesn't
 * open the card. In milliseconds.
 */
const TAP_PAUSE = 1000;
/** A finger that moves further than this many pixels is scrolling. */
const TOLERANCE = 10;

/** Opens the content's menu on a right click or a long press. */
@Directive({
  selector: '[slContentContextMenu]',
  exportAs: 'slContentContextMenu',
  host: { '(contextmenu)': 'onContextMenu($event)', '(pointerdown)': 'onPointerDown($event)' },
})
export class ContentContextMenuDirective {
  private readonly events = inject(ContentEvents);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private press: AbortController | undefined;
  private openedByPress = false;

  readonly slContentContextMenu = input.required({ transform: resolveContentLinkValue });

  constructor() {
    inject(DestroyRef).onDestroy(() => this.press?.abort());
  }

  protected onContextMenu(event: MouseEvent): void {
    if (!this.slContentContextMenu().context) return;
    swallow(event);
    // Android also sends this event for a long press that has already opened the menu.
    if (!this.openedByPress) this.open(event);
  }

  /** iOS sends no `contextmenu` event, so detect the long press here. */
  protected onPointerDown(down: PointerEvent): void {
    this.openedByPress = false;
    if (down.pointerType !== 'touch' || !this.slContentContextMenu().context) return;
    this.press?.abort();
    const press = (this.press = new AbortController());
    const { signal } = press;
    const timer = setTimeout(() => {
      this.openedByPress = true;
      this.open(down);
    }, LONG_PRESS);
    signal.addEventListener('abort', () => clearTimeout(timer));

    // Added as plain listeners, because scrolling must not trigger change detection.
    const onMove = ({ clientX, clientY }: PointerEvent) => {
      if (Math.hypot(clientX - down.clientX, clientY - down.clientY) > TOLERANCE) press.abort();
    };
    document.addEventListener('pointermove', onMove, { signal });
    document.addEventListener('pointerup', () => press.abort(), { signal });
    document.addEventListener('pointercancel', () => press.abort(), { signal });
  }

  private open({ pageX: x, pageY: y }: MouseEvent): void {
    this.press?.abort();
    if (!this.host.classList.contains(CANCEL_CONTENT_LINK)) {
      this.host.classList.add(CANCEL_CONTENT_LINK);
      setTimeout(() => this.host.classList.remove(CANCEL_CONTENT_LINK), TAP_PAUSE);
    }
    const { context, contentHash } = this.slContentContextMenu();
    this.events.emitContextMenuOpen({ contentContextHash: context, contentHash, x, y });
  }
}

/** Opens the content's menu from a button. */
@Directive({
  selector: '[slContentContextMenuClick]',
  exportAs: 'slContentContextMenuClick',
  host: {
    class: 'sl-cancel-swipe-stack-tap sl-cancel-content-link',
    '(click)': 'open($event)',
  },
})
export class ContentContextMenuClickDirective {
  private readonly events = inject(ContentEvents);

  readonly slContentContextMenuClick = input.required({ transform: resolveContentLinkValue });

  protected open(event: MouseEvent): void {
    const { context, contentHash } = this.slContentContextMenuClick();
    if (!context) return;
    swallow(event);
    const position = this.positionOf(event);
    this.events.emitContextMenuOpen({ contentContextHash: context, contentHash, ...position });
  }

  private positionOf(event: MouseEvent) {
    const { overlay } = this.slContentContextMenuClick();
    return overlay || !event.detail ? menuPosition(event) : { x: event.pageX, y: event.pageY };
  }
}
