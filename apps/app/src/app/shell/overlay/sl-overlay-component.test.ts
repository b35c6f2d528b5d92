import { ApplicationRef, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, RouterOutlet, provideRouter } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import type { OverlayContent } from './overlay-content.ts';
import { OverlayStructureDirective } from './overlay-structure-directive.ts';
import { SlOverlayComponent } from './sl-overlay-component.ts';

@Component({
  imports: [RouterOutlet, SlOverlayComponent],
  template: '<router-outlet /><sl-overlay />',
})
class LayoutComponent {}

@Component({ template: 'The page' })
class PageComponent {}

@Component({
  imports: [OverlayStructureDirective],
  template: `
    Details
    <button *slOverlayStructure="true; region: 'bottom'">Save</button>
  `,
})
class DetailsComponent implements OverlayContent {
  static readonly onOverlayClose = vi.fn<() => boolean>();
  onOverlayClose = DetailsComponent.onOverlayClose;
}

@Component({
  imports: [SlOverlayPrimaryComponent],
  template: '<sl-overlay-primary overlayTitle="Edit" />',
})
class FormComponent {
  static canLeave = true;
}

const dialog = () => document.querySelector('[role=dialog]');
const press = (name: string) =>
  [...dialog()!.querySelectorAll('button')]
    .findLast(one => one.textContent.includes(name))!
    .click();

beforeEach(async () => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([
        {
          path: '',
          component: LayoutComponent,
          children: [
            { path: 'page', component: PageComponent },
            { path: 'details', outlet: 'o', title: 'Person', component: DetailsComponent },
            {
              path: 'form',
              outlet: 'o',
              component: FormComponent,
              canDeactivate: [() => FormComponent.canLeave],
            },
          ],
        },
      ]),
    ],
  });
  await RouterTestingHarness.create('/page(o:details)');
});

it('shows a page above the other, with its pieces in the frame, until it is closed', async () => {
  await vi.waitFor(() => expect(dialog()?.querySelector('footer')?.textContent).toBe('Save'));
  expect(dialog()?.querySelector('h1')?.textContent).toBe('Person');

  DetailsComponent.onOverlayClose.mockReturnValueOnce(true);
  press('Close');
  await TestBed.inject(ApplicationRef).whenStable();
  expect(dialog()).not.toBeNull();

  press('Close');
  await vi.waitFor(() => expect(dialog()).toBeNull());
  expect(TestBed.inject(Router).url).toBe('/page');
});

it('lets a page with a frame of its own close it, unless the page must not be left', async () => {
  await TestBed.inject(Router).navigateByUrl('/page(o:form)');
  await vi.waitFor(() => expect(dialog()?.textContent).toContain('Edit'));

  FormComponent.canLeave = false;
  press('Close');
  await TestBed.inject(ApplicationRef).whenStable();
  expect(dialog()).not.toBeNull();

  FormComponent.canLeave = true;
  press('Close');
  await vi.waitFor(() => expect(dialog()).toBeNull());
});
