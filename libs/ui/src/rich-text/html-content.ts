import { type Editor, getHTMLFromFragment } from '@tiptap/core';
import { DOMParser, type Fragment, Slice } from '@tiptap/pm/model';
import { Selection } from '@tiptap/pm/state';
import { sanitizeHtml } from '../html/sanitize-html.ts';

const hasParagraphs = ({ schema }: Editor) => 'paragraph' in schema.nodes;

/** Parses a text with markup. Elements that the editor doesn't support become plain text. */
function parseHtml(editor: Editor, html: string): Fragment {
  return DOMParser.fromSchema(editor.schema).parse(sanitizeHtml(html), {
    preserveWhitespace: hasParagraphs(editor) || 'full',
  }).content;
}

/** Empty paragraphs give an empty value, so that `required` works. */
export function writeHtml(editor: Editor): string {
  if (hasParagraphs(editor) && !editor.getText().trim()) return '';
  const { state } = editor;
  return getHTMLFromFragment(state.doc.content, state.schema);
}

/** Sets a text from outside the editor. It doesn't add an undo step. */
export function setHtml(editor: Editor, html: string): void {
  const { state, view } = editor;
  const content = parseHtml(editor, html);
  view.dispatch(
    state.tr
      .replaceWith(0, state.doc.content.size, content)
      .setMeta('preventUpdate', true)
      .setMeta('addToHistory', false),
  );
}

/** Focuses the editor and selects text. Each end is given by the part of the text after it. */
export function focusSelection(editor: Editor, ends: readonly [string, string]): void {
  const { state, view, schema } = editor;
  const [from, to] = ends.map(html => {
    const rest = schema.topNodeType.create(null, parseHtml(editor, html));
    return state.doc.content.size - rest.content.size + Selection.atStart(rest).from;
  }) as [number, number];
  editor.commands.setTextSelection({ from, to });
  view.focus();
}

/** Pasted and dropped text keeps only the formats and mentions that the editor supports. */
export function insertTransfer(editor: Editor, transfer: DataTransfer): void {
  const html = transfer.getData('text/html');
  if (html.includes('<sl-mention') || (html && hasParagraphs(editor))) {
    const slice = Slice.maxOpen(parseHtml(editor, html));
    editor.view.dispatch(editor.state.tr.replaceSelection(slice));
    return;
  }
  insertText(editor, transfer.getData('text/plain'));
}

function insertText(editor: Editor, plainText: string): void {
  const isMultiline = 'lineBreak' in editor.schema.nodes;
  const lines = plainText.split(/\r?\n/);
  const content = lines.flatMap((text, line) => [
    ...(line ? [isMultiline ? { type: 'lineBreak' } : { type: 'text', text: ' ' }] : []),
    ...(text ? [{ type: 'text', text }] : []),
  ]);
  editor.commands.insertContent(content);
}
