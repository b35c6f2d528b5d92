import { findWebAddresses } from './find-web-addresses.ts';

interface Span {
  readonly start: number;
  readonly end: number;
}

/**
 * Turns every web address in the text below `root` into a link. Existing links and mentions stay
 * unchanged.
 */
export function markLinks(root: Node): void {
  for (const text of textNodesOf(root)) {
    if (!text.parentElement?.closest('a, sl-mention'))
      wrap(text, findWebAddresses(text.data), createLink);
  }
}

/**
 * Wraps every occurrence of the words in a `<mark>`, ignoring upper and lower case. A text is split
 * at its spaces.
 */
export function markKeywords(root: Node, keywords: string | readonly string[]): void {
  const words = (typeof keywords === 'string' ? keywords.split(/\s+/) : keywords).filter(Boolean);
  if (!words.length) return;
  const longestFirst = words.toSorted((a, b) => b.length - a.length);
  const pattern = new RegExp(longestFirst.map(escapeRegExp).join('|'), 'giu');
  for (const text of textNodesOf(root)) {
    const spans = [...text.data.matchAll(pattern)].map(match => ({
      start: match.index,
      end: match.index + match[0].length,
    }));
    wrap(text, spans, () => document.createElement('mark'));
  }
}

const escapeRegExp = (word: string) => word.replace(/[\\^$.*+?()[\]{}|]/g, '\\$&');

function createLink(address: string): HTMLElement {
  return Object.assign(document.createElement('a'), {
    className: 'sl-link',
    href: /^https?:\/\//i.test(address) ? address : `https://${address}`,
    target: '_blank',
    rel: 'noopener noreferrer',
  });
}

function textNodesOf(root: Node): Text[] {
  const walker = document.createTreeWalker(root, NodeFilter.SHOW_TEXT);
  const nodes: Text[] = [];
  while (walker.nextNode()) nodes.push(walker.currentNode as Text);
  return nodes;
}

/** Works from the end, so that the offsets of the remaining parts stay valid. */
function wrap(text: Text, spans: readonly Span[], create: (content: string) => HTMLElement): void {
  for (const { start, end } of spans.toReversed()) {
    text.splitText(end);
    const content = text.splitText(start);
    const element = create(content.data);
    content.replaceWith(element);
    element.append(content);
  }
}
