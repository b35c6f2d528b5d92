import { Component, computed, input, model, signal } from '@angular/core';
import { FormControlBase } from '#ui/form/form-control-base.ts';
import { FormErrorComponent } from '#ui/form/form-error-component.ts';
import { TextControlDirective } from '#ui/form/text-control-directive.ts';

/**
 * A field for a short code that shows a box for each digit. One invisible field covers all boxes.
 */
@Component({
  selector: 'sl-code-input',
  imports: [FormErrorComponent, TextControlDirective],
  template: `
    <div>
      @for (digit of digits(); track $index) {
        <span
          aria-hidden="true"
          [class.filled]="digit"
          [class.current]="isFocused() && $index === current()"
          >{{ digit }}</span
        >
      }
      <input
        inputmode="numeric"
        autocomplete="one-time-code"
        [slTextControl]="this"
        [attr.aria-label]="label()"
        [attr.maxlength]="digitCount()"
        (beforeinput)="refuseLetters($event)"
        (paste)="onPaste($event)"
        (focus)="isFocused.set(true)"
        (blur)="isFocused.set(false)"
      />
    </div>
    <p [id]="noteId">
      @if (errorMessage(); as error) {
        <sl-form-error>{{ error }}</sl-form-error>
      }
    </p>
  `,
  styleUrl: './code-input-component.css',
  host: { '[class.error]': 'hasError()', '[class.disabled]': 'disabled()' },
})
export class CodeInputComponent extends FormControlBase<string> {
  override readonly value = model('');
  readonly label = input.required<string>();
  readonly digitCount = input.required<number>();

  protected readonly isFocused = signal(false);
  protected readonly digits = computed(() =>
    Array.from({ length: this.digitCount() }, (_, index) => this.value()[index] ?? ''),
  );
  /** The box that takes the next digit; the last one when all are filled. */
  protected readonly current = computed(() => Math.min(this.value().length, this.digitCount() - 1));

  /** Takes the digits out of any text, such as "Your code: 1234". */
  paste(text: string): boolean {
    const digits = text.replace(/\D/g, '').slice(0, this.digitCount());
    if (digits) this.enter(digits);
    return !!digits;
  }

  protected refuseLetters(event: InputEvent): void {
    if (/\D/.test(event.data ?? '')) event.preventDefault();
  }

  protected onPaste(event: ClipboardEvent): void {
    event.preventDefault();
    this.paste(event.clipboardData?.getData('text') ?? '');
  }
}
