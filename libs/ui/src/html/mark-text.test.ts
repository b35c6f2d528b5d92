/*
 * Renders one text through both directives, as HTML and as plain text, and inspects the links and
 * marks in the resulting elements.
 */
import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { MarkedTextDirective, SafeHtmlDirective } from './safe-html-directive.ts';

@Component({
  imports: [MarkedTextDirective, SafeHtmlDirective],
  template: `
    <div [slSafeHtml]="text()" markLinks [markKeywords]="keywords()"></div>
    <div [slMarkedText]="text()" markLinks></div>
  `,
})
class PostComponent {
  readonly text = input('');
  readonly keywords = input('');
}

async function render(text: string, keywords = '') {
  const fixture = TestBed.createComponent(PostComponent);
  fixture.componentRef.setInput('text', text);
  fixture.componentRef.setInput('keywords', keywords);
  await fixture.whenStable();
  const [html, plain] = (fixture.nativeElement as HTMLElement).children;
  return { html: html!, plain: plain! };
}

/**
 * The property `href` gives the resolved address, so a missing scheme or a wrong entity would show
 * up here.
 */
const linksOf = (element: Element) => [...element.querySelectorAll('a')].map(({ href }) => href);

// Mentions, mail addresses and attributes yield no links, and a link that exists already gets no
// second one inside.
it.each([
  [
    'See school.org/fair, or http://a.com/?b=1&amp;c=2.',
    ['https://school.org/fair', 'http://a.com/?b=1&c=2'],
  ],
  ['<sl-mention hash="h">chess.org</sl-mention> ann@school.org', []],
  ['<a href="https://a.com/"><b>b.com</b></a><img alt="c.com">', ['https://a.com/']],
])('finds the links of %s', async (text, links) => {
  expect(linksOf((await render(text)).html)).toEqual(links);
});

// The surplus spaces add no empty keyword, "c++" is taken literally, and "fai" doesn't split the
// longer match "fair".
it('marks search words in texts, including links, but not in attributes', async () => {
  const { html } = await render('<b class="fair">Fair</b> at fair.org (c++)', ' fair  c++ fai');
  expect([...html.querySelectorAll('mark')].map(mark => mark.textContent)).toEqual([
    'Fair',
    'fair',
    'c++',
  ]);
  expect(html.querySelector('b')?.className).toBe('fair');
  expect(linksOf(html)).toEqual(['https://fair.org/']);
});

it("doesn't interpret a plain text as markup", async () => {
  // The quotes are part of the address. If they ended the attribute `href`, the link would gain an
  // `onclick`.
  const text = '<img src=x> www.a.com/"onclick="x';
  const { plain } = await render(text);
  expect(plain.textContent).toBe(text);
  expect(plain.querySelector('img, [onclick]')).toBeNull();
  expect(linksOf(plain)).toHaveLength(1);
});
