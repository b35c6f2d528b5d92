import type { DialogRef } from '@angular/cdk/dialog';
import {
  Component,
  DestroyRef,
  ElementRef,
  type TemplateRef,
  booleanAttribute,
  computed,
  contentChild,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { FormFieldComponent } from '../form/form-field-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { OverlayHost } from '../layer/overlay-host.ts';
import { MediaService } from '../media/media-service.ts';
import { TRACK_EVENT } from '../press/track-event.ts';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';
import { FormSelectMessages } from './form-select-messages.ts';
import type { FormSelectOption } from './form-select-option.ts';
import type { SelectFloatingLabelBase } from './select-floating-label-base.ts';

/**
 * The closed field of every select, with the selection. A press opens the template `panel` below
 * the field or, on phones, in a sheet.
 */
@Component({
  selector: 'sl-select-field',
  imports: [FormFieldComponent, SlIconComponent, SlSpinnerComponent],
  templateUrl: './select-field-component.html',
  styleUrl: './select-field-component.css',
})
export class SelectFieldComponent<O extends FormSelectOption> {
  private readonly element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private readonly overlayHost = inject(OverlayHost);
  private readonly trackEvent = inject(TRACK_EVENT);

  private readonly isMobileView = inject(MediaService).isMobileView;

  readonly select = input.required<Omit<SelectFloatingLabelBase<unknown>, 'value'>>();
  readonly chosen = input.required<readonly O[]>();
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly selectedItemsToShow = input(Infinity);
  readonly disableWrapping = input(false, { transform: booleanAttribute });
  readonly isClearable = input(false, { transform: booleanAttribute });
  /** Shows the chosen option as a hint, for a field that is too narrow for its name. */
  readonly showTooltip = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });
  /** An icon for a field whose options are found by typing. It has no arrow then. */
  readonly icon = input<string>();
  /** The event reported to analytics when the list opens. */
  readonly eventId = input<string>();
  /** Opens something else instead of the panel. */
  readonly openOther = input<() => void>();

  readonly removed = output<O>();
  readonly cleared = output();
  readonly opened = output();
  readonly closed = output();

  protected readonly messages = FormSelectMessages;
  protected readonly chips = computed(() => this.chosen().slice(0, this.selectedItemsToShow()));
  protected readonly chosenText = computed(() =>
    this.chosen()
      .map(({ label }) => label)
      .join(', '),
  );

  /** The text typed on the field before the list got the focus. The list continues with it. */
  readonly typed = signal('');

  private readonly layer = signal<DialogRef | undefined>(undefined);
  protected readonly isOpen = computed(() => !!this.layer());

  private readonly panel = contentChild.required<TemplateRef<unknown>>('panel');
  private readonly trigger = viewChild.required<ElementRef<HTMLElement>>('trigger');

  focus(): void {
    this.trigger().nativeElement.focus();
  }

  open(): void {
    if (this.isOpen() || this.select().disabled() || this.select().readonly()) return;
    const eventId = this.eventId();
    if (eventId) this.trackEvent(eventId);

    const openOther = this.openOther();
    if (openOther) {
      openOther();
      return;
    }
    const box = this.element.querySelector<HTMLElement>('.box')!;
    // With an icon, the list is empty until something is typed, so focus its search. Otherwise
    // focus the list, because a phone's keyboard would cover it.
    const first = this.icon() ? '[role=combobox]' : '[role=listbox]';
    const layer = this.overlayHost.openPopover(box, this.panel(), {
      autoFocus: this.isMobileView() ? first : 'first-tabbable',
    });
    this.layer.set(layer);
    this.opened.emit();
    layer.closed.pipe(takeUntilDestroyed(this.destroyRef)).subscribe(() => {
      this.layer.set(undefined);
      this.typed.set('');
      this.select().touch.emit();
      this.closed.emit();
    });
    this.destroyRef.onDestroy(() => layer.close());
  }

  close(): void {
    this.layer()?.close();
  }

  /** Moves the panel to where its present content has more room. */
  updatePanelPosition(): void {
    this.layer()?.updatePosition();
  }

  protected onKeydown(event: KeyboardEvent): void {
    // The first space opens the list. After that, spaces are part of the text.
    const isText =
      (event.key === ' ' ? this.isOpen() : /^\S$/u.test(event.key)) &&
      !event.ctrlKey &&
      !event.metaKey;
    if (!isText && event.key !== 'ArrowDown' && event.key !== 'ArrowUp') return;
    event.preventDefault();
    this.open();
    if (isText && this.isOpen()) this.typed.update(text => text + event.key);
  }

  /** Moving the focus to the field's own list doesn't count as leaving the field. */
  protected onBlur(): void {
    if (!this.isOpen()) this.select().touch.emit();
  }
}
