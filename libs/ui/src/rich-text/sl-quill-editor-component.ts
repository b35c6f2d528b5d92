import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type TemplateRef,
  booleanAttribute,
  computed,
  effect,
  forwardRef,
  input,
  signal,
} from '@angular/core';
import { FormFieldComponent } from '../form/form-field-component.ts';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { SlLoadStatusComponent } from '../load-status/sl-load-status-component.ts';
import type { TextSchema } from './create-text-editor.ts';
import { FORMATS, type FormatTag, toggleFormat } from './formats.ts';
import { TextEditorBase } from './text-editor-base.ts';
import { TextRegionDirective } from './text-region-directive.ts';

/**
 * A field for longer texts with paragraphs, formats and mentions. Show its value in an element with
 * the class "rich-text".
 */
@Component({
  selector: 'sl-quill-editor',
  imports: [
    FormFieldComponent,
    NgTemplateOutlet,
    SlIconComponent,
    SlLoadStatusComponent,
    TextRegionDirective,
  ],
  providers: [{ provide: TextEditorBase, useExisting: forwardRef(() => SlQuillEditorComponent) }],
  templateUrl: './sl-quill-editor-component.html',
  styleUrls: ['./text-region.css', './sl-quill-editor-component.css'],
  host: {
    '[class.floating]': 'shouldLabelFloat()',
    '(focusin)': 'hasFocus.set(true)',
    '(focusout)': 'hasFocus.set(false)',
  },
})
export class SlQuillEditorComponent extends TextEditorBase {
  /** When off, the text has paragraphs and mentions but no formats. */
  readonly richContent = input(true, { transform: booleanAttribute });
  /**
   * The tags that the value may contain besides paragraphs, such as "strong em sl-mention".
   * Defaults to all.
   */
  readonly allowedTags = input<string>();
  /** The last item of the toolbar. It stays visible while the field is disabled. */
  readonly customElement = input<TemplateRef<unknown>>();

  protected readonly hasFocus = signal(false);
  protected readonly shouldLabelFloat = computed(() => this.hasFocus() || this.isFilled());
  protected readonly formats = computed(() => FORMATS.filter(({ tag }) => this.allowsFormat(tag)));
  protected readonly activeTags = signal<readonly FormatTag[]>([]);

  constructor() {
    super();
    effect(() => {
      this.editor()?.on('transaction', ({ editor }) => {
        this.activeTags.set(this.formats().flatMap(({ tag }) => (editor.isActive(tag) ? tag : [])));
      });
    });
  }

  protected override schema(): TextSchema {
    const tags: FormatTag[] = ['a', ...FORMATS.map(({ tag }) => tag)];
    const formats = tags.filter(tag => this.allowsFormat(tag));
    return { isMultiline: true, hasMentions: this.allows('sl-mention'), formats };
  }

  protected toggle(tag: FormatTag): void {
    const editor = this.editor();
    if (editor) toggleFormat(editor, tag);
  }

  private allowsFormat(tag: FormatTag): boolean {
    return this.richContent() && this.allows(tag);
  }

  private allows(tag: string): boolean {
    return (
      this.allowedTags()
        ?.split(/[\s,]+/)
        .includes(tag) ?? true
    );
  }
}
