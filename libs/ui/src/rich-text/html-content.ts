import { type Editor, getHTMLFromFragment } from '@tiptap/core';
import { DOMParser, type Slice } from '@tiptap/pm/model';
import { sanitizeHtml } from '../html/index.ts';

/** Reads a text with markup. What the editor doesn't know becomes plain text. */
function parseHtml({ schema }: Editor, html: string): Slice {
  return DOMParser.fromSchema(schema).parseSlice(sanitizeHtml(html), {
    preserveWhitespace: 'full',
  });
}

export function writeHtml({ state }: Editor): string {
  return getHTMLFromFragment(state.doc.content, state.schema);
}

/** Takes over a text from outside, without a step to undo. */
export function setHtml(editor: Editor, html: string): void {
  const { state, view } = editor;
  const { content } = parseHtml(editor, html);
  view.dispatch(
    state.tr
      .replaceWith(0, state.doc.content.size, content)
      .setMeta('preventUpdate', true)
      .setMeta('addToHistory', false),
  );
}

/** Pasted and dropped text comes without its looks; mentions stay. */
export function insertTransfer(editor: Editor, transfer: DataTransfer): void {
  const html = transfer.getData('text/html');
  if (html.includes('<sl-mention')) {
    editor.view.dispatch(editor.state.tr.replaceSelection(parseHtml(editor, html)));
    return;
  }
  const isMultiline = 'lineBreak' in editor.schema.nodes;
  const lines = transfer.getData('text/plain').split(/\r?\n/);
  const content = lines.flatMap((text, line) => [
    ...(line ? [isMultiline ? { type: 'lineBreak' } : { type: 'text', text: ' ' }] : []),
    ...(text ? [{ type: 'text', text }] : []),
  ]);
  editor.commands.insertContent(content);
}
