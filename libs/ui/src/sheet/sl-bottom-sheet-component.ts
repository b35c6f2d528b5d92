import { Dialog, DialogRef } from '@angular/cdk/dialog';
import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type TemplateRef,
  booleanAttribute,
  contentChild,
  inject,
  input,
} from '@angular/core';
import { outputFromObservable, takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Subject } from 'rxjs';
import { BackStack } from '../back/back-stack.ts';
import { leaveOnBack } from '../back/leave-on-back.ts';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { LayerTitleDirective } from '../layer/layer-title-directive.ts';
import { BottomSheetEvent, type BottomSheetResult } from './bottom-sheet-event.ts';

const BottomSheetLabels = { BACK: 'Back', CLOSE: 'Close' } as const;

/**
 * The frame of a bottom sheet: a title, the content and, from a template named `actions`, a bar of
 * buttons. In a popover only the content and the buttons show.
 */
@Component({
  selector: 'sl-bottom-sheet',
  imports: [LayerTitleDirective, NgTemplateOutlet, SlBtnComponent],
  templateUrl: './sl-bottom-sheet-component.html',
  styleUrl: './sl-bottom-sheet-component.css',
  host: {
    '[attr.title]': 'null', // else the browser shows it as a hint
    '(document:backbutton)': 'onBackButton($event)',
  },
})
export class SlBottomSheetComponent {
  private readonly backStack = inject(BackStack);
  private readonly dialog = inject(Dialog);
  private readonly layer = inject<DialogRef<BottomSheetResult>>(DialogRef, { optional: true });

  readonly title = input<string>();
  readonly showBackBtn = input(false, { transform: booleanAttribute });
  readonly showCloseBtn = input(true, { transform: booleanAttribute });
  readonly fullHeight = input(false, { transform: booleanAttribute });

  private readonly backs = new Subject<void>();
  private readonly closes = new Subject<void>();
  private readonly escapes = new Subject<void>();
  /**
   * If there is a listener for one of these events, it decides what happens. Otherwise the sheet
   * closes.
   */
  readonly onBack = outputFromObservable(this.backs);
  readonly onClose = outputFromObservable(this.closes);
  readonly onEsc = outputFromObservable(this.escapes);

  protected readonly actions = contentChild<TemplateRef<unknown>>('actions');
  protected readonly labels = BottomSheetLabels;

  constructor() {
    leaveOnBack(this.showBackBtn, () => this.back());
    const { layer } = this;
    if (!layer || layer.disableClose) return;
    // The sheet closes itself, so that it can report how it was closed.
    layer.disableClose = true;
    layer.backdropClick.pipe(takeUntilDestroyed()).subscribe(() => layer.close());
    layer.keydownEvents.pipe(takeUntilDestroyed()).subscribe(event => {
      if (event.key === 'Escape') this.leave(this.escapes, BottomSheetEvent.ESC);
    });
  }

  back(): void {
    this.leave(this.backs, BottomSheetEvent.BACK);
  }

  close(): void {
    this.leave(this.closes, BottomSheetEvent.CLOSE);
  }

  /** Sent only by the phone shell on Android. If it isn't handled, the page closes. */
  protected onBackButton(event: Event): void {
    if (this.dialog.openDialogs.at(-1) !== this.layer) return;
    event.preventDefault();
    if (this.backStack.isTop(this.layer)) this.close();
    else this.backStack.dismissTop();
  }

  private leave(listeners: Subject<void>, type: BottomSheetEvent): void {
    if (listeners.observed) listeners.next();
    else this.layer?.close({ type, data: {} });
  }
}
