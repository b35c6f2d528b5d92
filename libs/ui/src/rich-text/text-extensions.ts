/*
 * Defines the Tiptap nodes and plugins for texts with line breaks, mentions, undo and highlighted
 * addresses. Line breaks and mentions have separate forms for HTML and for plain text, so a length
 * measured on the editor's plain text counts a break as one character and a mention as its name.
 */
import { Extension, Node } from '@tiptap/core';
import { history, redo, undo } from '@tiptap/pm/history';
import { Plugin } from '@tiptap/pm/state';
import { Decoration, DecorationSet } from '@tiptap/pm/view';
import { findWebAddresses } from '../html/find-web-addresses.ts';

/** A text without paragraphs. */
export const InlineDocument = Node.create({ name: 'doc', topNode: true, content: 'inline*' });

export const Text = Node.create({ name: 'text', group: 'inline' });

export const LineBreak = Node.create({
  name: 'lineBreak',
  group: 'inline',
  inline: true,
  selectable: false,
  linebreakReplacement: true,
  parseHTML: () => [{ tag: 'br' }],
  renderHTML: () => ['br'],
  renderText: () => '\n',
  addKeyboardShortcuts() {
    const breakLine = () => this.editor.commands.insertContent({ type: this.name });
    // In a schema with paragraphs, Enter is left to the paragraphs, and only Shift-Enter breaks
    // the line.
    const hasParagraphs = 'paragraph' in this.editor.schema.nodes;
    return { 'Shift-Enter': breakLine, ...(!hasParagraphs && { Enter: breakLine }) };
  },
});

/** A person, group or event that is mentioned in a text. It can only be deleted as a whole. */
export const Mention = Node.create({
  name: 'mention',
  group: 'inline',
  inline: true,
  atom: true,
  // The name isn't rendered as an attribute, because it is the content of the element. Parsing
  // reads it back from there.
  addAttributes: () => ({ hash: { default: '' }, name: { default: '', rendered: false } }),
  parseHTML: () => [{ tag: 'sl-mention', getAttrs: element => ({ name: element.textContent }) }],
  renderHTML: ({ node, HTMLAttributes }) => [
    'sl-mention',
    HTMLAttributes,
    String(node.attrs['name']),
  ],
  renderText: ({ node }) => String(node.attrs['name']),
});

export const History = Extension.create({
  name: 'history',
  addProseMirrorPlugins: () => [history()],
  addKeyboardShortcuts() {
    // Both commands return false when there is nothing to undo or redo, and the key then counts as
    // not handled.
    const run = (command: typeof undo) => () =>
      command(this.editor.state, this.editor.view.dispatch);
    return { 'Mod-z': run(undo), 'Shift-Mod-z': run(redo), 'Mod-y': run(redo) };
  },
});

/** Shows web addresses as links while the user types. The text itself doesn't change. */
export const LinkMarks = Extension.create({
  name: 'linkMarks',
  addProseMirrorPlugins: () => [
    new Plugin({
      props: {
        decorations: ({ doc }) => {
          const marks: Decoration[] = [];
          // Nodes without text fall back to an empty one. Offsets within a text node are shifted
          // by its place in the document: an address from 4 to 15 in a node at 3 is marked from 7
          // to 18.
          doc.descendants(({ text = '' }, position) => {
            for (const { start, end } of findWebAddresses(text))
              marks.push(
                Decoration.inline(position + start, position + end, {
                  class: 'sl-textarea-tmp-link',
                  spellcheck: 'false',
                }),
              );
          });
          return DecorationSet.create(doc, marks);
        },
      },
    }),
  ],
});
