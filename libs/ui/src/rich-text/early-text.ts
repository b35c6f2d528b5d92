import { sanitizeHtml } from '../html/sanitize-html.ts';
import type { TextSchema } from './create-text-editor.ts';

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
export function readEarlyText(region: HTMLElement, schema: TextSchema): string {
  return region.textContent.trim() ? toHtml(region, schema) : '';
}

/** Returns the text after each end of the selection. */
export function readAfterSelection(region: HTMLElement, schema: TextSchema): [string, string] {
  const selection = getSelection();
  const readAfter = (node: Node | null | undefined, offset = 0) => {
    if (!node || !region.contains(node)) return '';
    const rest = document.createRange();
    rest.selectNodeContents(region);
    rest.setStart(node, offset);
    return toHtml(rest.cloneContents(), schema);
  };
  return [
    readAfter(selection?.anchorNode, selection?.anchorOffset),
    readAfter(selection?.focusNode, selection?.focusOffset),
  ];
}

function toHtml(text: Node, { formats, isMultiline }: TextSchema): string {
  const copy = document.createElement('div');
  copy.append(...Array.from(text.childNodes, node => node.cloneNode(true)));
  for (const mention of copy.querySelectorAll('sl-mention'))
    mention.removeAttribute('contenteditable');
  if (formats) splitIntoParagraphs(copy);
  // The browser ends a text whose last line is empty with one more line break.
  return copy.innerHTML.replace(/\n$/, '').replaceAll('\n', isMultiline ? '<br>' : ' ');
}

/** Starts a paragraph or list item after each line break, as the editor does. */
function splitIntoParagraphs(content: HTMLElement): void {
  if (!content.querySelector('p')) {
    const paragraph = document.createElement('p');
    paragraph.append(...content.childNodes);
    content.append(paragraph);
  }
  const texts = document.createTreeWalker(content, NodeFilter.SHOW_TEXT);
  while (texts.nextNode()) {
    const text = texts.currentNode as Text;
    const block = text.parentElement!.closest('li') ?? text.parentElement!.closest('p');
    const [line, ...others] = text.data.split('\n');
    if (!block || !others.length) continue;
    const rest = document.createRange();
    rest.setStart(text, line!.length + 1);
    rest.setEndAfter(block);
    // The browser ends a block whose last line is empty with one more line break.
    if (rest.toString()) block.after(rest.extractContents());
    text.data = line!;
  }
}
