/*
 * Checks that Angular can still update a list after a translator has replaced its texts by
 * `<font>` elements. The test plays the translator itself, then changes the names.
 */
import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { supportPageTranslation } from './support-page-translation.ts';

@Component({ template: '@for (name of names(); track name) {{{ name }}, }' })
class NamesComponent {
  readonly names = signal(['Ada', 'Dele', 'Mei']);
}

test('translated texts can get new neighbors and disappear', async () => {
  TestBed.runInInjectionContext(supportPageTranslation);
  const fixture = TestBed.createComponent(NamesComponent);
  const element = fixture.nativeElement as HTMLElement;
  await fixture.whenStable();
  // Copied first, because `childNodes` is live and changes during the loop.
  for (const text of [...element.childNodes].filter(node => node instanceof Text)) {
    const font = document.createElement('font' as string);
    font.textContent = text.data.toUpperCase();
    // Some translators replace the text in two steps.
    if (text.data.startsWith('Ada')) text.before(font);
    else text.replaceWith(font);
    text.remove();
  }
  expect(element.textContent).toBe('ADA, DELE, MEI, ');
  // Lets the `MutationObserver` deliver its records, without which no replaced text could be put
  // back. "MEI" stays translated below because Angular doesn't touch it.
  await Promise.resolve();

  fixture.componentInstance.names.set(['Zuri', 'Ada', 'Mei']);
  await fixture.whenStable();
  expect(element.textContent).toBe('Zuri, Ada, MEI, ');
});
