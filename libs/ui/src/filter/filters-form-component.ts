/*
 * Shows the filter button with its chips and runs one editing round per press. `data` describes
 * the fields, and `applied` holds the confirmed values, from which the chips are derived. `open`
 * hands both signals to a sheet or a popover and waits until that layer closes. A submitted result
 * replaces `applied` and is then emitted, whereas any other way of closing leaves the values as
 * they were. When `data` changes, `initialValues` merges the new definitions with the values
 * applied so far.
 */
import {
  Component,
  ElementRef,
  Injector,
  booleanAttribute,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { SlChipComponent } from '../chip/sl-chip-component.ts';
import { OverlayHost } from '../layer/overlay-host.ts';
import { MediaService } from '../media/media-service.ts';
import { BottomSheetEvent, type BottomSheetResult } from '../sheet/bottom-sheet-event.ts';
import { checkChipVisibility, checkForFieldCallback } from './check-chip-visibility.ts';
import type { FilterValues, FiltersFormData } from './filter-field.ts';
import { FilterValueComponent } from './filter-value-component.ts';
import { FiltersFormMessages } from './filters-form-messages.ts';
import type { FiltersFormLayerData, FiltersFormResult } from './filters-form-draft.ts';
import { FiltersFormPopoverComponent } from './filters-form-popover-component.ts';
import { FiltersFormSheetComponent } from './filters-form-sheet-component.ts';

/** The filters of a list: a button that opens them, and a chip for each applied filter. */
@Component({
  selector: 'sl-filters-form',
  imports: [FilterValueComponent, SlBtnComponent, SlChipComponent],
  template: `
    <sl-btn
      #trigger
      [class.framed]="appearance() !== 'primary'"
      [variant]="appearance() === 'primary' ? 'outlined' : 'icon'"
      [icon]="chips().length ? 'sl-filter-on' : 'sl-filter'"
      [active]="isOpen()"
      [loading]="loading()"
      [responsive]="responsive()"
      (pressed)="open()"
    >
      {{ MESSAGE.BUTTON_LABEL_FILTERS }}
      @if (chips().length; as count) {
        ({{ count }})
      }
    </sl-btn>
    @if (showChips()) {
      @for (chip of chips(); track chip.key) {
        <sl-chip active [showCheckmark]="false" (pressed)="open({ focusField: chip.key })">
          {{ chip.field.label }}: <sl-filter-value [field]="chip.field" />
        </sl-chip>
      }
    }
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      gap: 0.5rem;
    }
    .framed {
      border-radius: var(--sl-radius-medium);
      background: var(--sl-bg-card);
      box-shadow: inset 0 0 0 1px var(--sl-border-control);
    }
  `,
})
export class FiltersFormComponent {
  readonly data = input.required<FiltersFormData>();
  /**
   * Heads the opened layer and names it for screen readers. The button keeps its own fixed label.
   */
  readonly title = input<string>(FiltersFormMessages.BUTTON_LABEL_FILTERS);
  /** Any value except "primary" shows only the icon. */
  readonly appearance = input<'primary' | 'secondary'>('primary');
  readonly showChips = input(false, { transform: booleanAttribute });
  readonly responsive = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });

  /** Emits all values after "Apply filters" and "Reset filters". */
  readonly state = output<FilterValues>();
  /**
   * Emits after `state`, and only for a reset, so a listener to both gets the new values first.
   */
  readonly resetState = output();

  protected readonly MESSAGE = FiltersFormMessages;
  protected readonly isOpen = signal(false);
  private readonly host = inject(OverlayHost);
  private readonly injector = inject(Injector);
  private readonly isMobileView = inject(MediaService).isMobileView;
  /**
   * Without `read`, the query would return the button's component instance, but the popover needs
   * an element to attach to.
   */
  private readonly trigger = viewChild.required<unknown, ElementRef<HTMLElement>>('trigger', {
    read: ElementRef,
  });

  /**
   * Writable, so that `open` can store a result, yet computed anew whenever `data` receives
   * another object. On the first run there is no previous value, and `initialValues` falls back to
   * an empty object.
   */
  private readonly applied = linkedSignal<FiltersFormData, FilterValues>({
    source: this.data,
    computation: (data, previous) => initialValues(data, previous?.value),
  });
  /**
   * Follows the key order of `data`, not that of the values. The button shows the number of chips
   * even when `showChips` is off.
   */
  protected readonly chips = computed(() =>
    Object.keys(this.data()).flatMap(key => {
      const field = checkChipVisibility(key, this.data(), this.applied());
      return field ? [{ key, field }] : [];
    }),
  );

  /**
   * Resolves once the layer has closed and the result has been emitted. A call while a layer is
   * open returns at once. `focusField` is the key of the pressed chip.
   */
  async open({ focusField }: { readonly focusField?: string } = {}): Promise<void> {
    if (this.isOpen()) return;
    this.isOpen.set(true);
    // The title is read once, but `fields` and `applied` are passed as signals, so an open layer
    // follows later changes of both.
    const data: FiltersFormLayerData = {
      title: this.title(),
      focusField,
      fields: this.data,
      applied: this.applied,
    };
    const config = { data, ariaLabel: data.title, injector: this.injector };
    // The view is checked only at this moment, so a later change of the window's size doesn't swap
    // the open layer. The sheet finds its field through `focusField` in the data, and the popover
    // through the `autoFocus` selector, where the key is escaped because it may contain characters
    // with a meaning in CSS.
    const layer = this.isMobileView()
      ? this.host.openSheet<BottomSheetResult<FiltersFormResult>>(FiltersFormSheetComponent, config)
      : this.host.openPopover<BottomSheetResult<FiltersFormResult>>(
          this.trigger().nativeElement,
          FiltersFormPopoverComponent,
          {
            ...config,
            autoFocus: focusField
              ? `[data-filter="${CSS.escape(focusField)}"] :is(input, [role=combobox])`
              : 'first-tabbable',
          },
        );
    // If `closed` completes without a value, `firstValueFrom` would reject without the default.
    // Then `isOpen` would stay true and block each later press.
    const result = await firstValueFrom(layer.closed, { defaultValue: undefined });
    this.isOpen.set(false);
    if (result?.type !== BottomSheetEvent.SUBMIT) return;
    const { values, isReset } = result.data;
    // Set before emitting, because listeners run synchronously. If one of them changes `data`,
    // `initialValues` already gets these values as the previous ones.
    this.applied.set(values);
    this.state.emit(values);
    if (isReset) this.resetState.emit();
  }
}

/** A field without a `value` keeps the value that was applied in this component. */
function initialValues(data: FiltersFormData, previous: FilterValues = {}): FilterValues {
  const values: Record<string, unknown> = {};
  const keys = Object.keys(data);
  const isDynamic = (key: string) => typeof data[key] === 'function';
  // Dynamic fields come last, because they depend on the others.
  for (const key of [...keys.filter(key => !isDynamic(key)), ...keys.filter(isDynamic)]) {
    // Callbacks receive the values collected so far. A dynamic field therefore sees the static
    // fields and the dynamic ones before it, but not those after it.
    const field = checkForFieldCallback(data, key, values);
    // The presence of `value` counts, not its content. With a previous value of "x", a field
    // without the property keeps "x", while one with `value: undefined` gets null. A callback that
    // returns no field also keeps the previous value.
    values[key] = (field && 'value' in field ? field.value : previous[key]) ?? null;
  }
  return values;
}
