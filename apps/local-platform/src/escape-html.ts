const ESCAPES: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;' };

/** Makes a name or a typed text safe to put into markup, such as a notification or a mail. */
export const escapeHtml = (text: string): string =>
  text.replace(/[&<>"]/g, character => ESCAPES[character]!);

/** The reverse, for places that show no markup: drops the tags and restores what was escaped. */
export const toPlainText = (html: string): string =>
  Object.entries(ESCAPES).reduceRight(
    (text, [character, escaped]) => text.replaceAll(escaped, character),
    html.replace(/<[^<>]*>/g, ''),
  );
