import { Editor, type EditorOptions, type Extensions } from '@tiptap/core';
import { insertTransfer, setHtml } from './html-content.ts';
import { History, InlineDocument, LineBreak, LinkMarks, Mention, Text } from './text-extensions.ts';

interface TextEditorOptions extends Pick<EditorOptions, 'onBlur' | 'onFocus' | 'onUpdate'> {
  readonly mount: HTMLElement;
  readonly html: string;
  readonly isMultiline: boolean;
  readonly hasMentions: boolean;
  /** How many characters can be typed. */
  readonly maxlength: () => number;
}

export function createTextEditor(options: TextEditorOptions): Editor {
  const { mount, html, isMultiline, hasMentions, maxlength, ...events } = options;
  const extensions: Extensions = [InlineDocument, Text, History, LinkMarks];
  if (isMultiline) extensions.push(LineBreak);
  if (hasMentions) extensions.push(Mention);

  const take = (transfer: DataTransfer | null, event: Event): boolean => {
    event.preventDefault();
    if (transfer && editor.isEditable) insertTransfer(editor, transfer);
    return true;
  };
  const editor: Editor = new Editor({
    element: { mount },
    content: { type: 'doc' },
    extensions,
    injectCSS: false, // the security policy forbids it
    editorProps: {
      handleTextInput: () => editor.getText().length >= maxlength(),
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
