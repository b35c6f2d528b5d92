import { Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { SlBoxSelectComponent } from './sl-box-select-component.ts';

/** One box of an `sl-box-select`. */
@Component({
  selector: 'sl-box-select-option',
  template: `
    <label
      [class.sl-selected]="isSelected()"
      [class.sl-disabled]="isDisabled()"
      [style.width.px]="width() ?? select.boxWidth()"
      [style.height.px]="height() ?? select.boxHeight()"
    >
      <input
        type="radio"
        [name]="select.name()"
        [checked]="isSelected()"
        [disabled]="isDisabled()"
        [attr.aria-label]="label()"
        (click)="deselect()"
        (change)="select.value.set(value())"
        (blur)="select.touch.emit()"
      />
      <ng-content />
    </label>
  `,
  styleUrl: './sl-box-select-option-component.css',
})
export class SlBoxSelectOptionComponent<T> {
  protected readonly select = inject<SlBoxSelectComponent<T>>(SlBoxSelectComponent);

  readonly value = input.required<T>();
  /** The accessible name, if the content doesn't provide one. */
  readonly label = input<string>();
  readonly width = input<number>();
  readonly height = input<number>();
  readonly disabled = input(false, { transform: booleanAttribute });

  protected readonly isSelected = computed(() => this.select.value() === this.value());
  protected readonly isDisabled = computed(() => this.select.disabled() || this.disabled());

  /** Runs before the press selects the box, so it removes only an existing selection. */
  protected deselect(): void {
    if (this.isSelected() && this.select.allowDeselect()) this.select.value.set(null);
  }
}
