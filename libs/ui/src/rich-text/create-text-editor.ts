import { Editor, type EditorOptions, type Extensions } from '@tiptap/core';
import { formatExtensions } from './format-extensions.ts';
import type { FormatTag } from './formats.ts';
import { insertTransfer, setHtml } from './html-content.ts';
import { History, InlineDocument, LineBreak, LinkMarks, Mention, Text } from './text-extensions.ts';

export { focusSelection, setHtml, writeHtml } from './html-content.ts';

/** The allowed content of a text. */
export interface TextSchema {
  readonly isMultiline: boolean;
  readonly hasMentions: boolean;
  /** If this is set, even to an empty list, the text consists of paragraphs. */
  readonly formats?: readonly FormatTag[];
}

interface TextEditorOptions
  extends TextSchema, Pick<EditorOptions, 'onBlur' | 'onFocus' | 'onUpdate'> {
  readonly mount: HTMLElement;
  readonly html: string;
  /** The maximum number of characters. */
  readonly maxlength: () => number;
}

export function createTextEditor(options: TextEditorOptions): Editor {
  const { mount, html, isMultiline, hasMentions, formats, maxlength, ...events } = options;
  const extensions: Extensions = [Text, History, LinkMarks];
  extensions.push(...(formats ? formatExtensions(formats) : [InlineDocument]));
  if (isMultiline) extensions.push(LineBreak);
  if (hasMentions) extensions.push(Mention);

  const take = (transfer: DataTransfer | null, event: Event): boolean => {
    event.preventDefault();
    if (transfer && editor.isEditable) insertTransfer(editor, transfer);
    return true;
  };
  const editor: Editor = new Editor({
    element: { mount },
    content: { type: 'doc', content: formats ? [{ type: 'paragraph' }] : [] },
    extensions,
    injectCSS: false, // the security policy forbids it
    editorProps: {
      // Typing over a selection replaces its characters, so they don't count.
      handleTextInput: (_, from, to) =>
        from === to && editor.getText({ blockSeparator: '' }).length >= maxlength(),
      handleDOMEvents: {
        paste: (_, event) => take(event.clipboardData, event),
        drop: (view, event) => !view.dragging && take(event.dataTransfer, event),
      },
    },
    ...events,
  });
  setHtml(editor, html);
  return editor;
}
