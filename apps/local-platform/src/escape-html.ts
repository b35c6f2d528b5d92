const ESCAPES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** Escapes a name or a typed text for use in markup, such as in a notification or a mail. */
export const escapeHtml = (text: string): string =>
  text.replace(/[&<>"]/g, character => ESCAPES[character]!);

/** Removes the tags and unescapes the text, for places that don't show markup. */
export const toPlainText = (html: string): string =>
  Object.entries(ESCAPES).reduceRight(
    (text, [character, escaped]) => text.replaceAll(escaped, character),
    html.replace(/<[^<>]*>/g, ''),
  );
