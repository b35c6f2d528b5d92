import DOMPurify from 'dompurify';
import { cutText } from '#domain/text/cut-text.ts';

/** Form elements are removed, because a form in a post could ask for a password. */
const FORM_TAGS =
  'form input button select textarea option optgroup datalist label fieldset legend output'.split(
    ' ',
  );

/**
 * Style sheets are always removed. Some browsers apply the page's security policy to them as soon
 * as the sanitizer parses them, and report a violation. Renaming the elements before parsing avoids
 * that.
 */
const STYLE_TAG = /<(\/?)style(?=[\s/>])/gi;

/** Removes everything from a text that could run. Mentions and link previews stay. */
export function sanitizeHtml(html: string): DocumentFragment {
  if (!/[<&]/.test(html)) {
    const text = new DocumentFragment();
    text.append(html);
    return text;
  }
  const fragment =
    DOMPurify.sanitize(html.replace(STYLE_TAG, '<$1x-style'), {
      RETURN_DOM_FRAGMENT: true,
      USE_PROFILES: { html: true },
      ADD_TAGS: ['sl-mention', 'sl-link-detail'],
      ADD_ATTR: ['hash', 'target'],
      FORBID_TAGS: ['style', 'x-style', 'dialog', ...FORM_TAGS],
      ADD_FORBID_CONTENTS: ['x-style'],
      FORBID_ATTR: ['popover'],
    }) ?? new DocumentFragment();
  // The security policy blocks inline styles in markup, but not those that a script sets.
  for (const element of fragment.querySelectorAll<HTMLElement>('[style]')) {
    const style = element.getAttribute('style') ?? '';
    element.removeAttribute('style');
    element.style.cssText = style;
  }
  return fragment;
}

export function stripHtml(html: string): string {
  return sanitizeHtml(html).textContent;
}

/** Adds a line break to each `<br>` and paragraph, which stays when the markup is removed. */
export const keepLineBreaks = (html: string): string => html.replace(/<br\s*\/?>|<\/p>/gi, '$&\n');

/** Cuts a text with markup after a number of characters, between words if possible. */
export function safeHtmlTruncate(html: string, length: number, indicator = '…'): string {
  const content = document.createElement('div');
  content.append(sanitizeHtml(html));
  const texts = document.createTreeWalker(content, NodeFilter.SHOW_TEXT);
  for (let left = length; texts.nextNode();) {
    const text = texts.currentNode as Text;
    if (text.length > left) {
      const start = cutText(text.data, left);
      const rest = document.createRange();
      rest.setStart(text, start.search(/\s+\S*$/) + 1 || start.length);
      rest.setEndAfter(content.lastChild ?? text);
      rest.deleteContents();
      text.data = text.data.trimEnd() + indicator;
      break;
    }
    left -= text.length;
  }
  return content.innerHTML;
}
