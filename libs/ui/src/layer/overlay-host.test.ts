import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { describe, expect, it } from 'vitest';
import { OverlayHost } from './overlay-host.ts';

@Component({ template: '<button>Choose</button>' })
class ContentComponent {}

describe('OverlayHost', () => {
  const layers = () => document.querySelectorAll('sl-layer').length;

  async function setUp() {
    const route = { component: ContentComponent };
    TestBed.configureTestingModule({
      providers: [
        provideRouter([
          { path: 'people', ...route },
          { path: 'refused', ...route, canActivate: [() => false] },
          { path: '', ...route },
        ]),
      ],
    });
    const router = TestBed.inject(Router);
    await router.navigateByUrl('/');
    return { host: TestBed.inject(OverlayHost), router };
  }

  it('closes a layer with its page, unless it is meant to stay', async () => {
    const { host, router } = await setUp();
    host.openDialog(ContentComponent);
    const staying = host.openDialog(ContentComponent, { closeOnNavigation: false });

    for (const url of ['/?search=theo', '/refused']) {
      await router.navigateByUrl(url);
      expect(layers()).toBe(2);
    }
    await router.navigateByUrl('/people');
    expect(layers()).toBe(1);
    staying.close();
    expect(layers()).toBe(0);
  });

  it('ignores the second click of a double click that closed a layer', async () => {
    const { host } = await setUp();
    const beneath = document.body.appendChild(document.createElement('button'));
    let presses = 0;
    beneath.addEventListener('click', () => presses++);
    const press = (element: Element, detail: number) =>
      element.dispatchEvent(new MouseEvent('click', { bubbles: true, detail }));

    const layer = host.openDialog(ContentComponent);
    press(document.querySelector('sl-layer')!, 1);
    layer.close();
    press(beneath, 2);
    expect(presses).toBe(0);
    press(beneath, 1);
    press(beneath, 2);
    expect(presses).toBe(2);
    beneath.remove();
  });

  it('restores the focus', async () => {
    const { host } = await setUp();
    const opener = document.body.appendChild(document.createElement('button'));
    opener.focus();

    const popover = host.openPopover(opener, ContentComponent);
    TestBed.tick();
    expect(document.activeElement?.textContent).toBe('Choose');
    popover.close();
    expect(document.activeElement).toBe(opener);

    const form = host.openDialog(ContentComponent);
    TestBed.tick();
    (document.activeElement as HTMLElement).blur();
    const message = host.openDialog(ContentComponent);
    TestBed.tick();
    form.close();
    message.close();
    expect(document.activeElement).toBe(opener);
    opener.remove();
  });
});
