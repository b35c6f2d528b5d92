/*
 * Runs the paginator with `pageOf` in a table of 250 rows and compares the rows shown with the
 * count text. The paginator reports a page only when the user changes it, so when the number of
 * rows changes, both sides limit the page on their own and must agree. The steps build on each
 * other, because the opened page carries over.
 */
import { Component, computed, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test } from 'vitest';
import { type PageEvent, pageOf } from './page-of.ts';
import { SlPaginatorComponent } from './sl-paginator-component.ts';

@Component({
  imports: [SlPaginatorComponent],
  template: `
    <output>{{ shown().length }} from {{ shown()[0] }}</output>
    <sl-paginator [length]="rows().length" (page)="page.set($event)" />
  `,
})
class TableComponent {
  /**
   * Each row equals its index, so the first one shown tells where the page starts.
   */
  readonly rows = signal(Array.from({ length: 250 }, (_, index) => index));
  /**
   * Matches the paginator's defaults, as it emits nothing at the start.
   */
  readonly page = signal<PageEvent>({ pageIndex: 0, pageSize: 100 });
  readonly shown = computed(() => pageOf(this.rows(), this.page()));
}

test('changes the page, also while the number of rows changes', async () => {
  const fixture = TestBed.createComponent(TableComponent);
  const element = fixture.nativeElement as HTMLElement;
  const shown = () => element.querySelector('output')!.textContent;
  const count = () => element.querySelector('.count')!.textContent.replaceAll(/\s+/g, ' ').trim();
  async function press(name: string) {
    await fixture.whenStable();
    [...element.querySelectorAll('button')]
      .find(button => (button.ariaLabel ?? button.textContent.trim()) === name)!
      .click();
    await fixture.whenStable();
  }

  await press('Next page');
  await press('Next page');
  expect([shown(), count()]).toEqual(['50 from 200', '201–250 of 250 results']);
  await press('Page 2');
  expect(shown()).toBe('100 from 100');

  // A search, which is cleared again.
  const { rows } = fixture.componentInstance;
  const all = rows();
  // One page is left, so both sides show index 0, but the wanted index stays 1 and page 2 returns
  // with the rows.
  rows.set(all.slice(0, 30));
  await fixture.whenStable();
  expect([shown(), count()]).toEqual(['30 from 0', '30 results']);
  rows.set(all);
  await fixture.whenStable();
  expect([shown(), count()]).toEqual(['100 from 100', '101–200 of 250 results']);

  await press('Last page');
  // Two pages are left, so index 2 becomes 1.
  rows.set(all.slice(0, 200));
  await fixture.whenStable();
  expect([shown(), count()]).toEqual(['100 from 100', '101–200 of 200 results']);

  const sizes = element.querySelector('select')!;
  sizes.value = '200';
  sizes.dispatchEvent(new Event('change'));
  await fixture.whenStable();
  expect([shown(), count()]).toEqual(['200 from 0', '200 results']);
});
