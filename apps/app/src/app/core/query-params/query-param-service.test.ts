/*
 * Runs the service in a routed page, so that parameters pass through Angular's router both ways:
 * from an address into typed values, and from values into a navigation.
 */
import { Component, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { expect, it } from 'vitest';
import { QueryParamService } from './query-param-service.ts';

/**
 * One default for each kind that the parser tells apart. The date is a midnight, so parsed dates
 * stay at midnight.
 */
const defaults = { date: new Date(2026, 0, 5), search: '', limit: 20, archived: false, lists: [7] };

@Component({ template: '', providers: [QueryParamService] })
class ListPage {
  readonly service = inject(QueryParamService);
  readonly params = this.service.useQueryParams(defaults);
}

async function open(query: string): Promise<ListPage> {
  TestBed.configureTestingModule({
    providers: [provideRouter([{ path: '', component: ListPage }])],
  });
  const harness = await RouterTestingHarness.create();
  return harness.navigateByUrl(`/?${query}`, ListPage);
}

it.each([
  ['', {}],
  [
    'date=2026-03-01&limit=50&archived=true&lists=[3,4]',
    {
      date: new Date(2026, 2, 1),
      limit: 50,
      archived: true,
      lists: [3, 4],
    },
  ],
  ['search=123', { search: '123' }],
  ['date=soon&limit=many&archived=1&lists={}&other=1', {}],
])('reads the address "%s" by the types of the defaults', async (query, changes) => {
  // In the last row every default survives: "soon" is no date, "many" is no JSON, 1 is no boolean
  // and {} is no array.
  expect((await open(query)).params()).toEqual({ ...defaults, ...changes });
});

it('writes what it reads, and leaves the other parameters alone', async () => {
  const page = await open('limit=50&search=oak');
  // Only the day is written, so 23:00 reads back as midnight. Null removes "search", which then
  // reads as its default.
  await page.service.updateQueryParams({ date: new Date(2026, 2, 1, 23), lists: [], search: null });
  expect(decodeURIComponent(TestBed.inject(Router).url)).toBe(
    '/?limit=50&date=2026-03-01&lists=[]',
  );
  expect(page.params()).toEqual({ ...defaults, date: new Date(2026, 2, 1), lists: [], limit: 50 });
});
