import { Directive, ElementRef, type Type, inject, input, signal, viewChild } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { FormControlBase } from '../form/form-control-base.ts';
import { OverlayHost } from '../layer/overlay-host.ts';
import { TRACK_EVENT } from '../press/track-event.ts';
import { BottomSheetEvent, type BottomSheetResult } from '../sheet/bottom-sheet-event.ts';
import { DateMessages } from './date-messages.ts';

/** The base of the date fields. Their calendar opens beside the field, and on phones in a sheet. */
@Directive()
export abstract class DateFieldBase<T> extends FormControlBase<T> {
  /** Names the field for analytics and tests. */
  readonly id = input<string>();

  protected readonly MESSAGE = DateMessages;
  readonly isOpen = signal(false);
  readonly pickerId = `${this.controlId}-picker`;

  private readonly host = inject(OverlayHost);
  private readonly trackEvent = inject(TRACK_EVENT);
  /** The element in the field that opens the calendar. */
  private readonly trigger = viewChild.required<unknown, ElementRef<HTMLElement>>('trigger', {
    read: ElementRef,
  });

  abstract openPicker(): Promise<void>;

  focus(): void {
    this.trigger().nativeElement.focus();
  }

  /** Resolves to undefined if the calendar is closed without a choice. */
  protected async pick<R>(
    picker: Type<unknown>,
    data: { readonly label: string },
  ): Promise<R | undefined> {
    if (this.disabled() || this.readonly() || this.isOpen()) return undefined;
    const id = this.id();
    if (id) this.trackEvent(id);
    this.isOpen.set(true);
    const layer = this.host.openPopover<BottomSheetResult<R>>(
      this.trigger().nativeElement.parentElement!,
      picker,
      {
        id: this.pickerId,
        data,
        ariaLabel: data.label,
        autoFocus: '.mat-calendar-body-active',
        minWidth: 0,
      },
    );
    const result = await firstValueFrom(layer.closed, { defaultValue: undefined });
    this.isOpen.set(false);
    this.touch.emit();
    return result?.type === BottomSheetEvent.SUBMIT ? result.data : undefined;
  }
}
