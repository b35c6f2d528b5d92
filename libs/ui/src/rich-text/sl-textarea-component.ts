import type { Editor } from '@tiptap/core';
import {
  Component,
  DestroyRef,
  type ElementRef,
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  computed,
  inject,
  input,
  model,
  numberAttribute,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { transformedValue } from '@angular/forms/signals';
import { FormControlBase, FormFieldComponent } from '../form/index.ts';
import { createTextEditor } from './create-text-editor.ts';
import { setHtml, writeHtml } from './html-content.ts';

/**
 * A short text that may name people, groups and events. Its value is HTML text: what is typed stands
 * escaped in it, lines end with `<br>`, and only mentions are elements.
 */
@Component({
  selector: 'sl-textarea',
  imports: [FormFieldComponent],
  template: `
    <sl-form-field [field]="this">
      <div
        #region
        role="textbox"
        class="textarea editable"
        [class.disabled]="disabled()"
        [id]="controlId"
        [style.min-height]="minHeight()"
        [attr.data-placeholder]="isFilled() || label() ? null : placeholder()"
        [attr.aria-label]="label() ? null : placeholder()"
        [attr.aria-labelledby]="label() ? controlId + '-label' : null"
        [attr.aria-describedby]="noteId"
        [attr.aria-disabled]="disabled()"
        [attr.aria-invalid]="hasError()"
        [attr.aria-multiline]="multiline()"
        [attr.aria-required]="required()"
      ></div>
      <ng-content />
    </sl-form-field>
  `,
  styleUrl: './sl-textarea-component.css',
})
export class SlTextareaComponent extends FormControlBase<string> {
  override readonly value = model('');
  readonly label = input('');
  readonly placeholder = input('');
  /** "sl-mention" lets mentions into the text. */
  readonly allowedTags = input('');
  readonly multiline = input(true, { transform: booleanAttribute });
  readonly maxlength = input(Infinity, {
    transform: (length: unknown) => numberAttribute(length, Infinity),
  });
  readonly minHeight = input<string>();

  // eslint-disable-next-line @angular-eslint/no-output-native -- as on other text fields
  readonly focus = output<FocusEvent>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- as on other text fields
  readonly blur = output<FocusEvent>();

  /** For directives that take part in the editing. */
  readonly editor = signal<Editor | undefined>(undefined);

  private readonly region = viewChild.required<ElementRef<HTMLElement>>('region');
  private readonly entered = transformedValue<string, string>(this.value, {
    parse: html => ({ value: html, ...this.findError() }),
    format: html => html,
  });
  override readonly isFilled = computed(() => this.entered() !== '');

  constructor() {
    super();
    afterNextRender(() => {
      const editor = createTextEditor({
        mount: this.region().nativeElement,
        html: this.value(),
        isMultiline: this.multiline(),
        hasMentions: this.allowedTags().includes('sl-mention'),
        maxlength: this.maxlength,
        onUpdate: () => this.entered.set(writeHtml(editor)),
        onFocus: ({ event }) => this.focus.emit(event),
        onBlur: ({ event }) => {
          this.touch.emit();
          this.blur.emit(event);
        },
      });
      this.editor.set(editor);
    });
    afterRenderEffect(() => {
      this.editor()?.setEditable(!this.disabled() && !this.isLocked(), false);
    });
    afterRenderEffect(() => {
      const [editor, html] = [this.editor(), this.value()];
      if (editor && writeHtml(editor) !== html) setHtml(editor, html);
    });
    inject(DestroyRef).onDestroy(() => this.editor()?.destroy());
  }

  private findError() {
    const actualLength = this.editor()?.getText().length ?? 0;
    const requiredLength = this.maxlength();
    if (actualLength <= requiredLength) return undefined;
    return { error: { kind: 'maxlength', requiredLength, actualLength } };
  }
}
