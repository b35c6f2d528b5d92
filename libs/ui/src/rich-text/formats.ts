import type { Editor } from '@tiptap/core';

/** The toolbar's formats. Their names are HTML tags, and are used in the editor's schema too. */
export const FORMATS = [
  { tag: 'strong', icon: 'sl-bold', label: 'Bold' },
  { tag: 'em', icon: 'sl-italic', label: 'Italic' },
  { tag: 'u', icon: 'sl-underline', label: 'Underline' },
  { tag: 's', icon: 'sl-strike', label: 'Strikethrough' },
  { tag: 'ul', icon: 'sl-bullet-list', label: 'Bulleted list' },
  { tag: 'ol', icon: 'sl-ordered-list', label: 'Numbered list' },
] as const;

/**
 * Links have no button. They can be pasted, and typed addresses become links when the text is
 * shown.
 */
export type FormatTag = (typeof FORMATS)[number]['tag'] | 'a';

export const RichTextMessages = {
  TOOLBAR: 'Formatting',
  FORMATS_FAILED: "Formatting couldn't be loaded",
  MENTIONS_FAILED: "Mentions couldn't be loaded",
} as const;

export function toggleFormat(editor: Editor, tag: FormatTag): void {
  const chain = editor.chain().focus();
  (tag in editor.schema.marks ? chain.toggleMark(tag) : chain.toggleList(tag, 'li')).run();
}
