/*
 * Tests the banner pickers and the group category picker through their rendered elements, while
 * the gRPC client talks to an in-memory router. `render` registers the providers, creates the
 * component with its inputs and returns it with `press`, which clicks an element and waits until
 * the view is stable. The router hands its calls to two mocks that the whole file shares, so a
 * test that counts calls has to consider those made before.
 */
import { createRouterTransport } from '@connectrpc/connect';
import { type Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { Banner_Category } from '#generated/banner';
import type { FetchBannersRequest } from '#generated/banner_library';
import { BannerLibrary } from '#generated/services/banner_library';
import { GRPC_TRANSPORT } from '#wire/transport/grpc-transport.ts';
import { CATEGORIES } from '#ui/source/categories.ts';
import { SlCategoryHorizontalSelectComponent } from '#ui/category-select/sl-category-horizontal-select-component.ts';
import { SlBannerCategorySelectComponent } from './sl-banner-category-select-component.ts';
import { SlBannerSelect2Component } from './sl-banner-select2-component.ts';
import { BannerCategoryStatsService } from './banner-category-stats-service.ts';

const { ART, FOOD, GENERAL, GROUP } = Banner_Category;

const fetchBanners = vi.fn<(request: FetchBannersRequest) => void>();
/**
 * Food is missing and so counts as empty. Groups have banners, but the picker does not offer that
 * category, so just Art and General appear.
 */
const getStats = vi.fn(() => ({
  stats: {
    categoryCount: [
      { category: ART, categoryCount: 4 },
      { category: GENERAL, categoryCount: 12 },
      { category: GROUP, categoryCount: 7 },
    ],
  },
}));

async function render<C>(component: Type<C>, inputs: Record<string, unknown>) {
  const transport = createRouterTransport(router => {
    router.service(BannerLibrary, {
      getStats,
      // Gives the same two banners for every request. The second has no hash, so the strip cannot
      // select it.
      fetchBanners: request => {
        fetchBanners(request);
        return { banners: [{ bannerHash: 'lion', keyword: ['lion'] }, { keyword: ['draft'] }] };
      },
    });
  });
  TestBed.configureTestingModule({
    providers: [
      { provide: GRPC_TRANSPORT, useValue: transport },
      {
        provide: CATEGORIES,
        // The IDs are out of order on purpose of the last test: 7 comes before 3, so a sorted
        // value differs from the order on screen.
        useValue: () =>
          Promise.resolve([
            { id: 7, type: 'SORLA_GROUP', name: 'Clubs' },
            { id: 3, type: 'SORLA_GROUP', name: 'Sports' },
            { id: 4, type: 'EVENT', name: 'Trips' },
          ]),
      },
    ],
  });
  const fixture = TestBed.createComponent(component);
  for (const [name, value] of Object.entries(inputs)) fixture.componentRef.setInput(name, value);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  return {
    fixture,
    element,
    component: fixture.componentInstance,
    press: async (selector: string) => {
      element.querySelector<HTMLElement>(selector)!.click();
      await fixture.whenStable();
    },
  };
}

test('the strip follows its query, and emits the chosen banner once the list has loaded it', async () => {
  const { fixture, component } = await render(SlBannerSelect2Component, { query: 'Li' });
  const selected = vi.fn<(banner: unknown) => void>();
  component.selectedBannerChange.subscribe(selected);
  // Until now the value was empty and matched no banner, so nothing has been emitted before this
  // point.
  fixture.componentRef.setInput('value', 'lion');
  await vi.waitFor(() =>
    expect(selected.mock.lastCall).toMatchObject([{ bannerHash: 'lion', keyword: ['lion'] }]),
  );
  const request = { query: 'Li', type: 'EVENT', archived: false, offset: 0, limit: 10 };
  expect(fetchBanners.mock.lastCall).toMatchObject([request]);

  // Both texts arrive within the waiting time, so "Lio" is never requested. The two calls are
  // those for "Li" and "Lion".
  for (const query of ['Lio', 'Lion']) fixture.componentRef.setInput('query', query);
  await vi.waitFor(() => expect(fetchBanners.mock.lastCall![0].query).toBe('Lion'));
  expect(fetchBanners).toHaveBeenCalledTimes(2);
});

// The first row shows that a single selection cannot be removed by default. The fourth shows that
// a new category goes to the end, and the fifth that it replaces the old one when `multiple` is
// off.
test.each([
  [{ value: [ART] }, [ART]],
  [{ value: [ART], allowDeselect: true }, []],
  [{ value: [], multiple: true }, [ART]],
  [{ value: [GENERAL], multiple: true }, [GENERAL, ART]],
  [{ value: [GENERAL] }, [ART]],
])('a press on "Art" with %j leaves %j', async (inputs, value) => {
  const { element, component, press } = await render(SlBannerCategorySelectComponent, inputs);
  // The pills appear once the counts have loaded. The end of the pattern makes sure that no other
  // category follows.
  await vi.waitFor(() => expect(element.textContent).toMatch(/Art\s+\(4\)\s+General\s+\(12\)\s*$/));
  await press('sl-pill-checkbox');
  expect(component.value()).toEqual(value);
  // The pill must agree with the value. In the first row it has to be checked again after the
  // press.
  const art = element.querySelector('sl-pill-checkbox')!;
  expect(art.ariaChecked ?? art.getAttribute('aria-checked')).toBe(
    String(value.includes(ART as never)),
  );
});

test('categories that the form writes replace those that were checked', async () => {
  const { fixture, element } = await render(SlBannerCategorySelectComponent, {
    value: [ART],
    multiple: true,
  });
  const checked = () =>
    [...element.querySelectorAll('[aria-checked=true]')].map(pill => pill.textContent);
  await vi.waitFor(() => expect(checked()).toEqual([expect.stringContaining('Art')]));
  fixture.componentRef.setInput('value', [GENERAL]);
  await fixture.whenStable();
  expect(checked()).toEqual([expect.stringContaining('General')]);
});

test('counts that could not be loaded are asked for again', async () => {
  await render(SlBannerCategorySelectComponent, {});
  const stats = TestBed.inject(BannerCategoryStatsService);
  await vi.waitFor(() => expect(stats.categoryCounts()[ART]).toBe(4));
  // Rendering the picker has already loaded the counts, so that call must not be included below.
  getStats.mockClear();
  await stats.refreshIfOld();
  expect(getStats).not.toHaveBeenCalled();

  stats.markOld();
  // Fails once. The next call gets the usual answer, which makes two calls in all.
  getStats.mockImplementationOnce(() => {
    throw new Error('offline');
  });
  await expect(stats.refreshIfOld()).rejects.toThrow();
  await stats.refreshIfOld();
  expect(getStats).toHaveBeenCalledTimes(2);
  // A category that the answer leaves out has no entry, rather than a count of 0.
  expect(stats.categoryCounts()[FOOD]).toBeUndefined();
});

test('group categories are emitted by ID, several in ascending order', async () => {
  const { fixture, element, component, press } = await render(SlCategoryHorizontalSelectComponent, {
    categoryType: 'SORLA_GROUP',
    multiple: true,
    value: [7],
  });
  await vi.waitFor(() => expect(element.textContent).toMatch(/Clubs\s+Sports/));
  // The second checkbox is "Sports" with ID 3. It is chosen after 7 but comes first in the value.
  await press('sl-form-checkbox:nth-of-type(2) input');
  expect(component.value()).toEqual([3, 7]);

  // With `multiple` off the value is a single ID, and a press on the checked category sets it to
  // 0.
  fixture.componentRef.setInput('multiple', false);
  fixture.componentRef.setInput('value', 3);
  await fixture.whenStable();
  await press('sl-form-checkbox:nth-of-type(2) input');
  expect(component.value()).toBe(0);
});
