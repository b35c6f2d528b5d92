import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, RouterOutlet, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideStore } from '@ngrx/store';
import { beforeEach, expect, it, vi } from 'vitest';
import { ENVIRONMENT_CONFIG } from '#app/core/config/environment-config.ts';
import { authFeature } from '#app/session/auth-store.ts';
import { sorlaFeature } from '#app/session/sorla-store.ts';
import { PortalLayoutSectionComponent } from '#app/shell/portal/portal-layout-section-component.ts';
import { buildGlobalSearchRoutes } from './build-global-search-routes.ts';
import { GlobalSearchComponent } from './global-search-component.ts';
import { GlobalSearchScope } from './global-search-config.ts';
import { GlobalSearchService } from './global-search-service.ts';
import { SearchAreaDirective } from './search-area-directive.ts';

@Component({
  imports: [GlobalSearchComponent, RouterOutlet],
  template: '<router-outlet /><sl-global-search />',
})
class LayoutComponent {}

@Component({
  imports: [PortalLayoutSectionComponent],
  template: '<sl-portal-layout-search>Results for {{ search.value() }}</sl-portal-layout-search>',
})
class MessagesComponent {
  protected readonly search = TestBed.inject(GlobalSearchService);
}

@Component({
  imports: [SearchAreaDirective],
  template: `<ng-template slSearchArea #area="slSearchArea" placeholder="Search All Groups">
    Groups named {{ area.query() }}
  </ng-template>`,
})
class GroupsComponent {}

@Component({ template: '' })
class PageComponent {}

const field = () => document.querySelector<HTMLInputElement>('[role=dialog] input');
const url = () => TestBed.inject(Router).url;
const press = (key: string, target: EventTarget, modifiers = {}) =>
  target.dispatchEvent(new KeyboardEvent('keydown', { key, bubbles: true, ...modifiers }));
const pressShortcut = () => press('K', document, { ctrlKey: true, shiftKey: true });

function type(text: string): void {
  field()!.value = text;
  field()!.dispatchEvent(new Event('input'));
}

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        {
          path: '',
          component: LayoutComponent,
          children: [
            {
              path: 'messages',
              component: MessagesComponent,
              data: { searchScope: GlobalSearchScope.CONVERSATIONS },
            },
            { path: 'groups', component: GroupsComponent },
            { path: 'page', component: PageComponent },
            ...buildGlobalSearchRoutes(),
          ],
        },
      ]),
      { provide: ENVIRONMENT_CONFIG, useValue: {} },
      provideStore({ auth: authFeature.reducer, sorlaStore: sorlaFeature.reducer }),
    ],
  });
});

it('opens by key, searches for what is typed, and closes for good', async () => {
  await RouterTestingHarness.create('/messages?folder=unread');
  pressShortcut();
  await vi.waitFor(() => expect(document.activeElement).toBe(field()));
  expect(field()!.getAttribute('aria-label')).toBe('Search conversations');

  type(' clara ');
  await vi.waitFor(() =>
    expect(url()).toBe('/messages(search:conversations)?folder=unread&q=clara'),
  );
  expect(field()!.value).toBe(' clara ');
  await vi.waitFor(() =>
    expect(document.querySelector('[role=dialog] main')!.textContent).toContain(
      'Results for  clara ',
    ),
  );

  type('clara w');
  press('Escape', field()!);
  await vi.waitFor(() => expect(field()).toBeNull());
  await new Promise(resolve => setTimeout(resolve, 500));
  expect(url()).toBe('/messages?folder=unread');
  expect(TestBed.inject(GlobalSearchService).value()).toBe('');
});

it('goes on with the search of an address', async () => {
  await RouterTestingHarness.create('/messages(search:conversations)?q=clara');
  await vi.waitFor(() => expect(field()?.value).toBe('clara'));
  expect(TestBed.inject(GlobalSearchService).value()).toBe('clara');
});

it('stays closed where a page offers no search', async () => {
  await RouterTestingHarness.create('/page');
  pressShortcut();
  await new Promise(resolve => setTimeout(resolve));
  expect(url()).toBe('/page');
});

it("gives a page's search area its label and its query, until the page is left", async () => {
  const harness = await RouterTestingHarness.create('/groups');
  pressShortcut();
  await vi.waitFor(() => expect(field()?.getAttribute('aria-label')).toBe('Search All Groups'));
  type('chess');
  await vi.waitFor(() =>
    expect(document.querySelector('[role=dialog] main')!.textContent).toContain(
      'Groups named chess',
    ),
  );

  await harness.navigateByUrl('/page');
  expect(TestBed.inject(GlobalSearchService).scope()).toBeUndefined();
});
