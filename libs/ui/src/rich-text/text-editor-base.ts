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
import { moveCaretToEnd, readAfterSelection, readEarlyText, showEarlyText } from './early-text.ts';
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

  /** Replacing the text would break off a word that the keyboard is still composing. */
  readonly isComposing = signal(false);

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
      const html = this.value();
      const code = this.code.hasValue() ? this.code.value() : undefined;
      const isComposing = this.isComposing();
      untracked(() => {
        const editor = this.editor();
        if (!code || (!editor && isComposing)) this.showEarly(html);
        else if (!editor) this.createEditor(code, html);
        else if (code.writeHtml(editor) !== html) code.setHtml(editor, html);
      });
    });
    afterRenderEffect(() => {
      const [editor, isEditable] = [this.editor(), this.isEditable()];
      if (editor) editor.setEditable(isEditable, false);
      // This is no binding of the template, because the change can blur the field, and the editor
      // then writes signals.
      else
        this.region().nativeElement.setAttribute(
          'contenteditable',
          isEditable ? 'plaintext-only' : 'false',
        );
    });
    inject(DestroyRef).onDestroy(() => this.editor()?.destroy());
  }

  /** Moves the focus to the end of the text. */
  focusEnd(): void {
    // The editor's own command leaves the caret where it is if the browser reports an outdated place.
    const region = this.region().nativeElement;
    region.focus();
    moveCaretToEnd(region);
  }

  /** Takes what is typed before the editor has loaded. */
  enterEarly(): void {
    if (!this.editor()) this.entered.set(this.readEarly());
  }

  /** Until the editor has loaded, the browser would add lines to a field with only one. */
  preventEarlyBreak(event: InputEvent): void {
    const isBreak = /^insert(LineBreak|Paragraph)$/.test(event.inputType);
    if (isBreak && !this.editor() && !this.schema().isMultiline) event.preventDefault();
  }

  private createEditor(
    { createTextEditor, focusSelection, writeHtml }: typeof import('./create-text-editor.ts'),
    html: string,
  ): void {
    const mount = this.region().nativeElement;
    const hasFocus = mount === document.activeElement;
    const selection = hasFocus && readAfterSelection(mount, this.schema());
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
    if (!selection) return;
    focusSelection(editor, selection);
    // The browser reports no focus for an element that already had it.
    mount.dispatchEvent(new FocusEvent('focus'));
  }

  private showEarly(html: string): void {
    if (this.readEarly() !== html) showEarlyText(this.region().nativeElement, html);
  }

  private readEarly(): string {
    return readEarlyText(this.region().nativeElement, this.schema());
  }

  private findError() {
    const text =
      this.editor()?.getText({ blockSeparator: '' }) ?? this.region().nativeElement.textContent;
    const actualLength = text.length;
    const requiredLength = this.maxlength();
    if (actualLength <= requiredLength) return undefined;
    return { error: { kind: 'maxlength', requiredLength, actualLength } };
  }
}
