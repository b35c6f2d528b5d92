/*
 * Builds the part of the editor's schema that formatted text needs: a document of blocks,
 * paragraphs, list items and one extension for each requested tag. Formats are named after their
 * HTML tags, so a tag can be passed directly to the editor's commands. A tag that isn't requested
 * stays out of the schema, and parsing then keeps its text without the format.
 */
import { type AnyExtension, Mark, Node, wrappingInputRule } from '@tiptap/core';
import type { FormatTag } from './formats.ts';

const BlockDocument = Node.create({ name: 'doc', topNode: true, content: 'block+' });

const Paragraph = Node.create({
  name: 'paragraph',
  // Enter creates the first kind of block in the schema, so the paragraph comes first.
  priority: 1000,
  group: 'block',
  content: 'inline*',
  parseHTML: () => [{ tag: 'p' }],
  renderHTML: () => ['p', 0],
});

/**
 * An item starts with a paragraph. Lists belong to the block group, so they can follow it as
 * nested lists.
 */
const ListItem = Node.create({
  name: 'li',
  content: 'paragraph block*',
  defining: true,
  parseHTML: () => [{ tag: 'li' }],
  renderHTML: () => ['li', 0],
  addKeyboardShortcuts() {
    return { Enter: () => this.editor.commands.splitListItem(this.name) };
  },
});

/**
 * As the mark isn't inclusive, text typed right after a link doesn't become part of it.
 */
const Link = Mark.create({
  name: 'a',
  inclusive: false,
  addAttributes: () => ({ href: { default: '' } }),
  parseHTML: () => [{ tag: 'a[href]' }],
  renderHTML: ({ HTMLAttributes }) => ['a', HTMLAttributes, 0],
});

const textStyle = (tag: string, synonym: string, shortcut: string) =>
  Mark.create({
    name: tag,
    // A getAttrs result of false rejects the element, while null accepts it without attributes.
    parseHTML: () => [
      { tag },
      // Some word processors wrap everything that is copied in a <b> with normal weight.
      { tag: synonym, getAttrs: ({ style }) => style.fontWeight !== 'normal' && null },
    ],
    renderHTML: () => [tag, 0],
    addKeyboardShortcuts() {
      return { [shortcut]: () => this.editor.commands.toggleMark(tag) };
    },
  });

/** Typing `opening` at the start of a line creates the list. */
const list = (tag: string, opening: RegExp) =>
  Node.create({
    name: tag,
    group: 'block list',
    content: 'li+',
    parseHTML: () => [{ tag }],
    renderHTML: () => [tag, 0],
    addInputRules() {
      return [wrappingInputRule({ find: opening, type: this.type })];
    },
  });

const EXTENSIONS: Record<FormatTag, AnyExtension> = {
  a: Link,
  strong: textStyle('strong', 'b', 'Mod-b'),
  em: textStyle('em', 'i', 'Mod-i'),
  u: textStyle('u', 'ins', 'Mod-u'),
  s: textStyle('s', 'del', 'Mod-Shift-s'),
  ul: list('ul', /^[-*]\s$/),
  ol: list('ol', /^1\.\s$/),
};

export function formatExtensions(tags: readonly FormatTag[]): AnyExtension[] {
  // ListItem is in no group, so without ul or ol nothing can contain it, and a pasted item leaves
  // just its paragraph.
  return [BlockDocument, Paragraph, ListItem, ...tags.map(tag => EXTENSIONS[tag])];
}
