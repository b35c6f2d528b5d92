import { Component, booleanAttribute, computed, input, model } from '@angular/core';
import { FormCheckboxComponent } from '#ui/checkbox';
import { ClassRostersMessages } from './class-rosters-messages.ts';

export interface CheckOption {
  readonly value: string;
  readonly label: string;
  readonly note?: string;
}

/** Chooses some of a few things, or all of them. */
@Component({
  selector: 'sl-check-all',
  imports: [FormCheckboxComponent],
  template: `
    <fieldset [disabled]="disabled()">
      <legend>{{ heading() }}</legend>
      <sl-form-checkbox
        [checked]="isAll()"
        [indeterminate]="!isAll() && count() > 0"
        [disabled]="disabled()"
        (checkedChange)="toggleAll()"
      >
        {{ texts.SELECT_ALL }}
        <small aria-live="polite">{{ texts.SELECTED }} {{ count() }}</small>
      </sl-form-checkbox>
      <div [class.columns]="columns()">
        @for (option of options(); track option.value) {
          <sl-form-checkbox
            [checked]="chosen().includes(option.value)"
            [disabled]="disabled()"
            (checkedChange)="toggle(option.value)"
          >
            {{ option.label }}
            @if (option.note) {
              <small>{{ option.note }}</small>
            }
          </sl-form-checkbox>
        }
      </div>
    </fieldset>
  `,
  styleUrl: './check-all-component.css',
})
export class CheckAllComponent {
  readonly heading = input.required<string>();
  readonly options = input.required<readonly CheckOption[]>();
  readonly chosen = model.required<readonly string[]>();
  readonly disabled = input(false, { transform: booleanAttribute });
  readonly columns = input(false, { transform: booleanAttribute });

  protected readonly texts = ClassRostersMessages;
  protected readonly count = computed(() => this.chosen().length);
  protected readonly isAll = computed(
    () => this.count() > 0 && this.count() === this.options().length,
  );

  protected toggle(value: string): void {
    const chosen = this.chosen();
    this.chosen.set(
      chosen.includes(value) ? chosen.filter(one => one !== value) : [...chosen, value],
    );
  }

  protected toggleAll(): void {
    this.chosen.set(this.isAll() ? [] : this.options().map(({ value }) => value));
  }
}
