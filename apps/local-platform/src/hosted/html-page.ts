/*
 * Renders a complete HTML page as a string, with its styles inline. Titles, texts and links are
 * escaped here, so callers pass plain text, and markup in an entry would show up as text.
 */
import { escapeHtml } from '../escape-html.ts';

export interface PageEntry {
  readonly title: string;
  readonly text: string;
  readonly href?: string | undefined;
}

/** Creates a page with a list of entries. Some of them are links. */
export function htmlPage(title: string, entries: readonly PageEntry[]): string {
  // `title` is the entry's own here and hides the title of the page.
  const rows = entries.map(({ title, text, href }) => {
    const content = `<b>${escapeHtml(title)}</b><br>${escapeHtml(text)}`;
    // An empty `href` counts as none and gives a plain paragraph.
    return href ? `<a href="${escapeHtml(href)}">${content}</a>` : `<p>${content}</p>`;
  });
  return `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8">
    <meta name="viewport" content="width=device-width, initial-scale=1">
    <title>${escapeHtml(title)}</title>
    <style>
      :root { color-scheme: light dark; font: 1rem/1.5 system-ui; }
      body { max-width: 32rem; margin: 2rem auto; padding: 0 1rem; }
      a, p { display: block; margin: 0.5rem 0; padding: 0.75rem 1rem; border: 1px solid #8888; border-radius: 0.5rem; color: inherit; text-decoration: none; }
      a:is(:hover, :focus-visible) { border-color: currentColor; }
    </style>
  </head>
  <body><h1>${escapeHtml(title)}</h1>${rows.join('')}</body>
</html>`;
}
