import type { Editor } from '@tiptap/core';
import {
  DestroyRef,
  Directive,
  type ElementRef,
  afterRenderEffect,
  computed,
  inject,
  input,
  model,
  numberAttribute,
  output,
  resource,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { transformedValue } from '@angular/forms/signals';
import { FormControlBase } from '../form/form-control-base.ts';
import type { TextSchema } from './create-text-editor.ts';
import { RichTextMessages } from './formats.ts';

/**
 * The base of fields whose value is HTML. The editor's code is large, so it loads when a field is
 * shown.
 */
@Directive()
export abstract class TextEditorBase extends FormControlBase<string> {
  override readonly value = model('');
  readonly label = input('');
  readonly placeholder = input('');
  /** Counts only visible characters, not the markup. */
  readonly maxlength = input(Infinity, {
    transform: (length: unknown) => numberAttribute(length, Infinity),
  });
  readonly minHeight = input<string>();

  // eslint-disable-next-line @angular-eslint/no-output-native -- as on other text fields
  readonly focus = output<FocusEvent>();
  // eslint-disable-next-line @angular-eslint/no-output-native -- as on other text fields
  readonly blur = output<FocusEvent>();

  /** Available to directives that take part in the editing. */
  readonly editor = signal<Editor | undefined>(undefined);

  private readonly isEditable = computed(() => !this.disabled() && !this.isLocked());

  protected readonly messages = RichTextMessages;
  protected readonly code = resource({ loader: () => import('./create-text-editor.ts') });

  private readonly region = viewChild.required<ElementRef<HTMLElement>>('region');
  private readonly entered = transformedValue<string, string>(this.value, {
    parse: html => ({ value: html, ...this.findError() }),
    format: html => html,
  });
  override readonly isFilled = computed(() => this.entered() !== '');

  protected abstract schema(): TextSchema;

  constructor() {
    super();
    afterRenderEffect(() => {
      if (!this.code.hasValue()) return;
      const { createTextEditor, insertText, setHtml, writeHtml } = this.code.value();
      const html = this.value();
      untracked(() => {
        const existing = this.editor();
        if (existing) {
          if (writeHtml(existing) !== html) setHtml(existing, html);
          return;
        }
        const mount = this.region().nativeElement;
        const hasFocus = mount === document.activeElement;
        // The browser ends a text whose last line is empty with one more line break.
        const typedMeanwhile = mount.textContent.replace(/\n$/, '');
        mount.textContent = '';
        const editor = createTextEditor({
          ...this.schema(),
          mount,
          html,
          maxlength: this.maxlength,
          onUpdate: () => this.entered.set(writeHtml(editor)),
          onFocus: ({ event }) => this.focus.emit(event),
          onBlur: ({ event }) => {
            this.touch.emit();
            this.blur.emit(event);
          },
        });
        this.editor.set(editor);
        if (hasFocus) {
          editor.view.focus();
          // The browser reports no focus for an element that already had it.
          mount.dispatchEvent(new FocusEvent('focus'));
        }
        if (typedMeanwhile) insertText(editor, typedMeanwhile);
      });
    });
    afterRenderEffect(() => {
      const [editor, isEditable] = [this.editor(), this.isEditable()];
      if (editor) editor.setEditable(isEditable, false);
      // Until the editor has loaded, the browser itself takes what is typed. This is no binding of the template,
      // because the change can blur the field, and the editor then writes signals.
      else
        this.region().nativeElement.setAttribute(
          'contenteditable',
          isEditable ? 'plaintext-only' : 'false',
        );
    });
    inject(DestroyRef).onDestroy(() => this.editor()?.destroy());
  }

  private findError() {
    const actualLength = this.editor()?.getText({ blockSeparator: '' }).length ?? 0;
    const requiredLength = this.maxlength();
    if (actualLength <= requiredLength) return undefined;
    return { error: { kind: 'maxlength', requiredLength, actualLength } };
  }
}
