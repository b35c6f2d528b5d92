import { Component, booleanAttribute, computed, input, linkedSignal, output } from '@angular/core';
import type { Observable } from 'rxjs';
import type { FormSelectOption } from './form-select-option.ts';
import { onEvent } from './on-event.ts';
import { OptionListComponent } from './option-list-component.ts';
import { toggleOption } from './toggle-option.ts';

/** Selects options inside a sheet, which asks for the selection when the user has finished. */
@Component({
  selector: 'sl-select-element',
  imports: [OptionListComponent],
  template: `
    <sl-option-list
      [options]="options()"
      [isSelected]="isSelected"
      [multiple]="multiple()"
      [loading]="loading()"
      [searchable]="enableSearch()"
      (picked)="pick($event)"
    />
  `,
  styles: `
    :host {
      display: contents;
    }
    sl-option-list {
      flex: 1;
    }
  `,
})
export class SelectElementComponent {
  readonly options = input.required<readonly FormSelectOption[]>();
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });
  readonly enableSearch = input(false, { transform: booleanAttribute });
  /** The initial selection: options, or their values if `selectedValueType` is "value". */
  readonly selected = input<readonly unknown[]>();
  readonly selectedValueType = input<'full' | 'value'>('full');
  /** Emits when the selection should be reported. */
  readonly done = input<Observable<unknown>>();
  /** Emits when the selection should be cleared. */
  readonly clearSelection = input<Observable<unknown>>();

  readonly selectionChange = output<readonly FormSelectOption[] | null>();

  private readonly selection = linkedSignal<readonly FormSelectOption[]>(() => {
    const selected = this.selected() ?? [];
    return this.selectedValueType() === 'full'
      ? (selected as readonly FormSelectOption[])
      : this.options().filter(({ value }) => selected.includes(value));
  });
  private readonly picked = computed(() => new Set(this.selection().map(({ value }) => value)));
  protected readonly isSelected = ({ value }: FormSelectOption): boolean =>
    this.picked().has(value);

  constructor() {
    onEvent(this.done, () => {
      // Until the options have loaded, the selection can't be shown, but it still applies.
      if (this.options().length) this.selectionChange.emit(this.selection());
    });
    onEvent(this.clearSelection, () => {
      this.selection.set([]);
      this.selectionChange.emit(null);
    });
  }

  protected pick(option: FormSelectOption): void {
    this.selection.update(selection => toggleOption(selection, option, this.multiple()));
  }
}
