/*
 * Plays one scenario in a host page: open the lightbox, check which slides load, shorten the list,
 * page back and empty the list. The steps build on each other, so their order matters. The
 * assertions poll because the view updates asynchronously.
 */
import { Component, signal, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { afterEach, expect, test, vi } from 'vitest';
import { SlModalContainerDirective } from '../modal/sl-modal-container-directive.ts';
import { SlPictureLightboxComponent } from './sl-picture-lightbox-component.ts';

@Component({
  imports: [SlModalContainerDirective, SlPictureLightboxComponent],
  template: `
    <ng-container slModalContainer />
    @if (pictures().length) {
      <sl-picture-lightbox [pictures]="pictures()" />
    }
  `,
})
class HostComponent {
  readonly pictures = signal(['a', 'b', 'c', 'd', 'e', 'f']);
  readonly lightbox = viewChild.required(SlPictureLightboxComponent);
}

afterEach(() => vi.unstubAllGlobals());

test('opens at the given picture, loads its neighbors, follows removals and closes with its page', async () => {
  vi.stubGlobal(
    'ResizeObserver',
    class {
      /**
       * These mocks never report a size.
       */
      observe = vi.fn();
      disconnect = vi.fn();
    },
  );
  Object.assign(Element.prototype, { scrollTo: vi.fn() });
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const fixture = TestBed.createComponent(HostComponent);
  const { lightbox, pictures } = fixture.componentInstance;
  const counter = () => document.querySelector('.pager > span')?.textContent;
  await fixture.whenStable();

  // The index counts from 0 and the pager from 1, so 3 shows as "4 of 6".
  lightbox().open(3);
  await expect.poll(counter).toBe('4 of 6');
  const loads = [...document.querySelectorAll('.slide')].map(
    one => !!one.querySelector('sl-image'),
  );
  expect(loads).toEqual([false, true, true, true, true, false]);

  // Index 3 no longer exists, so the last remaining picture is shown.
  pictures.set(['a', 'b']);
  await expect.poll(counter).toBe('2 of 2');
  document.querySelector<HTMLElement>('.pager button')!.click();
  await expect.poll(counter).toBe('1 of 2');

  pictures.set([]);
  await expect.poll(() => document.querySelector('sl-layer')).toBeNull();
});
