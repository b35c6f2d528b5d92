import { expect, it } from 'vitest';
import { safeHtmlTruncate, sanitizeHtml, stripHtml } from './sanitize-html.ts';

it('keeps formats and mentions, and removes everything that could run', () => {
  const page = document.createElement('div');
  page.append(
    sanitizeHtml(
      '<p style="color: red" onclick="x()">Hi <sl-mention hash="k1">@Kofi</sl-mention></p>' +
        '<script>x()</script><a href="javascript:x()">a</a><a href="https://b.test">b</a><img src="x" onerror="x()">',
    ),
  );
  expect(page.innerHTML).toBe(
    '<p style="color: red;">Hi <sl-mention hash="k1">@Kofi</sl-mention></p>' +
      '<a>a</a><a href="https://b.test">b</a><img src="x">',
  );
});

it('removes forms and their fields', () => {
  const form =
    '<form><label>Password<input type="password"></label><button>Go</button><textarea></textarea></form>';
  expect(sanitizeHtml(form).querySelectorAll('*')).toHaveLength(0);
});

it('reads the plain text', () => {
  expect(stripHtml('<p>Lunch &amp; <b>learn</b></p>')).toBe('Lunch & learn');
});

it.each([
  ['short', 10, 'short'],
  ['<b>Science</b> fair on Friday', 50, '<b>Science</b> fair on Friday'],
  ['<p>Science <b>fair on Friday</b></p><p>Bring it</p>', 14, '<p>Science <b>fair…</b></p>'],
  ['Donaudampfschiff', 5, 'Donau…'],
  ['Well👩‍🚀done', 7, 'Well…'],
])('clips %s to %i characters: %s', (html, length, clipped) => {
  expect(safeHtmlTruncate(html, length)).toBe(clipped);
});
