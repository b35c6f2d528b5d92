import {
  Component,
  type TemplateRef,
  booleanAttribute,
  computed,
  contentChild,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { SlBtnComponent } from '../button/sl-btn-component.ts';
import { MediaService } from '../media/media-service.ts';
import { BottomSheetEvent } from '../sheet/bottom-sheet-event.ts';
import { BottomSheetService } from '../sheet/bottom-sheet-service.ts';
import { SlBottomSheetComponent } from '../sheet/sl-bottom-sheet-component.ts';
import { FormSelectMessages } from './form-select-messages.ts';
import type { FormSelectOption } from './form-select-option.ts';
import {
  FormSheetSelectComponent,
  type FormSheetSelectData,
  type FormSheetSelectResult,
} from './form-sheet-select-component.ts';
import { OptionListComponent } from './option-list-component.ts';
import { SelectFieldComponent } from './select-field-component.ts';
import { SelectFloatingLabelBase } from './select-floating-label-base.ts';
import { toggleOption } from './toggle-option.ts';

/**
 * Chooses one option, or several. Its value is the `value` of the option, or the list of these.
 *
 * A directive on it may search elsewhere: it sets `searchesElsewhere`, follows `searchInput` and
 * replaces `options`.
 */
@Component({
  selector: 'sl-form-select',
  imports: [OptionListComponent, SelectFieldComponent, SlBottomSheetComponent, SlBtnComponent],
  templateUrl: './form-select-component.html',
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
  `,
})
export class FormSelectComponent<T> extends SelectFloatingLabelBase<T> {
  private readonly bottomSheet = inject(BottomSheetService);

  override readonly value = model<T>([] as T);
  readonly options = model<readonly FormSelectOption[]>([]);
  readonly loading = model(false);

  readonly multiple = input(false, { transform: booleanAttribute });
  /**
   * Whether selecting an option closes the list. Defaults to false if several options can be
   * selected.
   */
  readonly closeOnSelect = input<boolean | undefined, unknown>(undefined, {
    transform: booleanAttribute,
  });
  readonly searchable = input<boolean | undefined, unknown>(undefined, {
    transform: booleanAttribute,
  });
  /** For options that are known by their icons. */
  readonly grid = input(false, { transform: booleanAttribute });
  readonly isClearable = input(false, { transform: booleanAttribute });
  readonly hideSelected = input(false, { transform: booleanAttribute });
  readonly notFoundText = input<string>(FormSelectMessages.NO_RESULTS);
  readonly selectedItemsToShow = input(3);
  /** "full" emits the option records instead of their values. */
  readonly returnMode = input<'value' | 'full'>('value');
  /** On phones, shows the options in a sheet. The selection applies when the sheet is confirmed. */
  readonly enableMobileSheet = input(false, { transform: booleanAttribute });
  readonly showTooltip = input(false, { transform: booleanAttribute });
  /** Creates an option from a typed text that matches none. */
  readonly addTag = input<(text: string) => FormSelectOption>();
  readonly addTagText = input('Add');

  readonly selectionChanged = output<unknown>();
  readonly blurEvent = output();

  readonly searchInput = signal('');
  readonly searchesElsewhere = signal(false);

  protected readonly isMobileView = inject(MediaService).isMobileView;
  protected readonly optionTemplate =
    contentChild<TemplateRef<{ item: FormSelectOption }>>('selectContent');
  private readonly field = viewChild.required(SelectFieldComponent);

  private readonly values = computed<readonly unknown[]>(() => {
    const value = this.value();
    return Array.isArray(value) ? value : [value];
  });
  /** Keeps the selected options when others replace them in the list. */
  protected readonly chosen = linkedSignal<
    { options: readonly FormSelectOption[]; values: readonly unknown[] },
    readonly FormSelectOption[]
  >({
    source: () => ({ options: this.options(), values: this.values() }),
    computation: ({ options, values }, previous) => {
      const known = [...options, ...(previous?.value ?? [])];
      return values.flatMap(
        value => known.find(option => option.value === value) ?? this.toNewOption(value) ?? [],
      );
    },
  });
  override readonly isFilled = computed(() => this.chosen().length > 0);

  private readonly selected = computed(() => new Set(this.values()));
  protected readonly isSelected = (option: FormSelectOption): boolean =>
    this.selected().has(option.value);
  protected readonly listed = computed(() =>
    this.hideSelected()
      ? this.options().filter(option => !this.isSelected(option))
      : this.options(),
  );
  protected readonly newOption = computed(() => {
    const text = this.searchInput().trim();
    const isKnown = [...this.options(), ...this.chosen()].some(({ label }) => label === text);
    return isKnown ? undefined : this.toNewOption(text);
  });

  focus(): void {
    this.field().focus();
  }

  protected pick(option: FormSelectOption): void {
    const typed = option === this.newOption() ? this.typedOptions() : undefined;
    this.searchInput.set('');
    if (this.closeOnSelect() ?? !this.multiple()) this.field().close();
    if (typed) this.add(typed);
    else if (this.multiple()) this.toggle(option);
    else if (!this.isSelected(option)) this.choose([option]);
  }

  protected toggle(option: FormSelectOption): void {
    this.choose(toggleOption(this.chosen(), option, true));
  }

  protected choose(options: readonly FormSelectOption[]): void {
    const values = options.map(({ value }) => value);
    this.chosen.set(options);
    this.value.set((this.multiple() ? values : (values[0] ?? null)) as T);
    const told = this.returnMode() === 'full' ? options : values;
    this.selectionChanged.emit(this.multiple() ? told : (told[0] ?? null));
  }

  private add(options: FormSelectOption[]): void {
    if (!options.length) return;
    this.choose(this.multiple() ? [...this.chosen(), ...options] : options);
  }

  /** Splits a typed or pasted list, such as "a@home.example, b@home.example". */
  private typedOptions(): FormSelectOption[] {
    const text = this.searchInput();
    const texts = this.multiple() ? text.split(/[,;]/) : [text];
    return [...new Set(texts.map(one => one.trim()))]
      .flatMap(one => this.toNewOption(one) ?? [])
      .filter(option => !this.isSelected(option));
  }

  private toNewOption(text: unknown): FormSelectOption | undefined {
    return typeof text === 'string' && text ? this.addTag()?.(text) : undefined;
  }

  protected closed(): void {
    // Adds a text that was typed but not confirmed. If the user pressed Escape, it is already
    // cleared.
    if (this.newOption()) this.add(this.typedOptions());
    this.searchInput.set('');
    this.blurEvent.emit();
  }

  protected readonly openSheet = (): void => {
    const { listed, loading, chosen } = this;
    const data: FormSheetSelectData = {
      title: this.placeholder(),
      // Getters, because the options may arrive while the sheet is open.
      get options() {
        return listed();
      },
      get loading() {
        return loading();
      },
      multiple: this.multiple(),
      get initialSelection() {
        return chosen();
      },
    };
    this.bottomSheet
      .open<FormSheetSelectResult, FormSheetSelectData>(FormSheetSelectComponent, { data })
      .closed.subscribe(result => {
        if (result?.type === BottomSheetEvent.SUBMIT) this.choose(result.data.selection);
      });
  };
}
