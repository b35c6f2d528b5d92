/*
 * Puts a native input or text area into the common frame and adds clearing, an Enter event, a
 * password switch and a preview of template variables. The form or the caller sets `value`, which
 * TextControlDirective writes to the native control after rendering; an `input` event brings typed
 * text back through `enter`. Changes made by this class take one of the same two ways: `clear`
 * sets `value`, while `insertVariable` edits the native text and fires `input`. Hint, lock and
 * error state come from the base class.
 */
import {
  Component,
  type ElementRef,
  afterNextRender,
  booleanAttribute,
  computed,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';
import { FormControlBase } from './form-control-base.ts';
import { FormFieldMessages } from './form-error-messages.ts';
import { FormFieldComponent } from './form-field-component.ts';
import { TemplateVariablesComponent } from './template-variables-component.ts';
import { TextControlDirective } from './text-control-directive.ts';

type TextInputType = 'text' | 'number' | 'time' | 'password' | 'email' | 'color' | 'textarea';

/** A field for a line of text, a number or a time, or a text area that grows with its text. */
@Component({
  selector: 'sl-form-text-input',
  imports: [
    FormFieldComponent,
    SlIconComponent,
    SlSpinnerComponent,
    TemplateVariablesComponent,
    TextControlDirective,
  ],
  templateUrl: './form-text-input-component.html',
  styles: `
    p {
      flex: 1;
      margin: 0.75rem 0;
      font: var(--sl-type-body-md);
      white-space: pre-wrap;
    }
    textarea {
      align-self: start;
      field-sizing: content;
      resize: none;
    }
    /* Safari draws a time into empty fields. */
    @supports (-webkit-hyphens: none) {
      .unset:not(:focus)::-webkit-datetime-edit {
        opacity: 0;
      }
    }
    /* The browser's color swatch would fill the field. Here it is a square before the value. */
    :host input[type='color'] {
      appearance: none;
      align-self: stretch;
      height: auto;
      padding-block: 0.875rem;
      cursor: pointer;
    }
    ::-webkit-color-swatch-wrapper {
      padding: 0;
    }
    ::-webkit-color-swatch {
      flex: none;
      width: 1.25rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-small);
    }
    ::-moz-color-swatch {
      width: 1.25rem;
      margin: 0;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-small);
    }
    :host .color sl-icon {
      color: var(--sl-text-muted);
    }
    :host .color {
      position: absolute;
      inset: 0 0.875rem 0 2.75rem;
      display: flex;
      align-items: center;
      justify-content: space-between;
      overflow: hidden;
      color: inherit;
      text-transform: uppercase;
      pointer-events: none;
    }
  `,
})
export class FormTextInputComponent<T extends string | number | null> extends FormControlBase<T> {
  /**
   * A number field starts with '' too, although `clear` and an emptied number input give null.
   * `hasValue` treats both as empty.
   */
  override readonly value = model<T>('' as T);

  readonly label = input('');
  /** The accessible name, if the label isn't clear enough. */
  readonly ariaLabel = input<string>();
  readonly inputType = input<TextInputType>('text');
  readonly placeholder = input('');
  readonly id = input<string>();
  readonly name = input<string>();
  readonly autofocus = input(false, { transform: booleanAttribute });
  readonly isClearable = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });
  readonly iconLeft = input<string>();
  readonly iconRight = input<string>();
  readonly prefix = input<string>();
  readonly suffix = input<string>();
  readonly step = input<number | string>();
  readonly min = input<number | string>();
  readonly max = input<number | string>();
  readonly maxlength = input<number | string>();
  readonly autoComplete = input<string>();
  readonly inputMode = input<string>();
  readonly list = input<string>();

  /** The variables that a text area may contain as `${name}`, with their values in the preview. */
  readonly templateVariables = input<Readonly<Record<string, string | number>>>();

  readonly returnPressed = output();

  protected readonly messages = FormFieldMessages;
  /**
   * True between the press and the release of Enter in this control.
   */
  protected isReturnDown = false;
  protected readonly passwordShown = signal(false);
  /**
   * A given step wins. Without one, a number field gets undefined and the other types get 1.
   * Browsers count the step of a time in seconds, so 1 admits 10:15:30, which their default of 60
   * would reject.
   */
  protected readonly stepAttribute = computed(
    () => this.step() ?? (this.inputType() === 'number' ? undefined : 1),
  );
  /**
   * Time and color fields and the bar of template variables show content before the field has a
   * value.
   */
  override readonly isFilled = computed(
    () =>
      this.hasValue() || !!this.templateVariables() || ['time', 'color'].includes(this.inputType()),
  );

  protected readonly isPreview = signal(false);
  /**
   * Unknown variables stay as they were typed: with `{ name: 'Theo' }`, "Hi ${name}, ${day}"
   * becomes "Hi Theo, ${day}". The pattern matches letters, digits and underscores, so a variable
   * whose name has a blank or a hyphen isn't filled in. An empty text or 0 is a valid value and
   * does replace its placeholder.
   */
  protected readonly preview = computed(() =>
    String(this.value()).replace(/\$\{(\w+)\}/g, (text, name: string) =>
      String(this.templateVariables()?.[name] ?? text),
    ),
  );

  /**
   * Typed as a text area for the sake of `insertVariable`, but it can also be an input. Reading it
   * before the view exists throws.
   */
  private readonly control = viewChild.required<ElementRef<HTMLTextAreaElement>>('control');

  constructor() {
    super();
    // The control and the input values don't exist yet in the constructor. The callback runs once,
    // so a later change of `autofocus` has no effect.
    afterNextRender(() => {
      if (this.autofocus()) this.focus();
    });
  }

  focus(): void {
    this.control().nativeElement.focus();
  }

  /**
   * The Enter key that opened a dialog is released in the dialog's first field, which must ignore
   * it.
   */
  protected releaseReturn(): void {
    // Emits on release, and only after a press in this field. The flag is reset in either case, so
    // that each press counts once.
    if (this.isReturnDown) this.returnPressed.emit();
    this.isReturnDown = false;
  }

  protected clear(): void {
    // Null is also what TextControlDirective reads from an empty number input, so clearing and
    // deleting the digits give the same value.
    this.value.set((this.inputType() === 'number' ? null : '') as T);
    this.focus();
  }

  protected insertVariable(name: string): void {
    const textArea = this.control().nativeElement;
    const { selectionStart, selectionEnd } = textArea;
    // Replaces the selection, or inserts at the cursor if nothing is selected, and puts the cursor
    // behind the new text. With "here" selected in "to here" (3 to 7), the name `city` gives "to
    // ${city}" and the cursor stands at 10.
    textArea.setRangeText(`\${${name}}`, selectionStart, selectionEnd, 'end');
    // `setRangeText` fires no event. Without this one, `enter` wouldn't run and `value` would lack
    // the variable.
    textArea.dispatchEvent(new Event('input'));
    this.focus();
  }
}
