import { sanitizeHtml } from '../html/sanitize-html.ts';

/*
 * Until the editor of a field has loaded, the browser itself edits the text, in an element with
 * `contenteditable="plaintext-only"`.
 */

export function showEarlyText(region: HTMLElement, html: string): void {
  region.replaceChildren(sanitizeHtml(html));
  // A mention can only be deleted as a whole.
  for (const mention of region.querySelectorAll('sl-mention'))
    mention.setAttribute('contenteditable', 'false');
  if (region === document.activeElement) moveCaretToEnd(region);
}

export function moveCaretToEnd(region: HTMLElement): void {
  getSelection()?.selectAllChildren(region);
  getSelection()?.collapseToEnd();
}

/** Returns the text as HTML. */
export function readEarlyText(text: Node, hasParagraphs: boolean): string {
  if (!text.textContent?.trim()) return '';
  const copy = document.createElement('div');
  copy.append(...Array.from(text.childNodes, node => node.cloneNode(true)));
  for (const mention of copy.querySelectorAll('sl-mention'))
    mention.removeAttribute('contenteditable');
  // The browser ends a text whose last line is empty with one more line break.
  const html = copy.innerHTML.replace(/\n((?:<\/\w+>)*)$/, '$1');
  return hasParagraphs && copy.firstChild instanceof Text
    ? `<p>${html.replaceAll('\n', '</p><p>')}</p>`
    : html.replaceAll('\n', '<br>');
}

/** Returns the part of the text after the caret. */
export function readAfterCaret(region: HTMLElement, hasParagraphs: boolean): string {
  const caret = getSelection();
  if (!caret?.focusNode || !region.contains(caret.focusNode)) return '';
  const rest = document.createRange();
  rest.selectNodeContents(region);
  rest.setStart(caret.focusNode, caret.focusOffset);
  return readEarlyText(rest.cloneContents(), hasParagraphs);
}
