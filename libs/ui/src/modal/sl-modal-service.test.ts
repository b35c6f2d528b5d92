/*
 * Runs the modal service with a shell component whose view container plays the part of the app's
 * frame. One test follows two modals through opening, replacement and closing, and checks both the
 * DOM and the values from `onClosed`. The other checks when opening is refused and when the ready
 * promise is replaced.
 */
import { Component, type TemplateRef, ViewContainerRef, inject, viewChild } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { beforeEach, describe, expect, it } from 'vitest';
import { SlModal, SlModalService } from './sl-modal-service.ts';

@Component({ template: '<ng-template #template>Checked In!</ng-template>' })
class ShellComponent {
  readonly container = inject(ViewContainerRef);
  readonly template = viewChild.required<TemplateRef<unknown>>('template');
}

@Component({ template: '<button (click)="modal.close(7)">Done</button>' })
class InvitationComponent {
  protected readonly modal = inject(SlModal);
}

describe('SlModalService', () => {
  let modals: SlModalService;
  beforeEach(() => {
    TestBed.configureTestingModule({ providers: [provideRouter([])] });
    modals = TestBed.inject(SlModalService);
  });
  const createShell = () => TestBed.createComponent(ShellComponent);
  const shown = () => Array.from(document.querySelectorAll('sl-layer'), layer => layer.textContent);

  it('shows one modal at a time', async () => {
    const shell = createShell();
    const { container, template } = shell.componentInstance;
    modals.setModalContainer(container);
    const closed: unknown[] = [];
    modals.onClosed.subscribe(({ value }) => closed.push(value));

    const first = modals.open(template(), { full: true });
    // The layer is attached after a dynamic import, which the service runs as a pending task, so a
    // stable shell means that the modal is rendered.
    await shell.whenStable();
    expect(shown()).toEqual(['Checked In!']);
    expect(container.length).toBe(1);

    modals.openComponent(InvitationComponent);
    // `openComponent` closes the earlier modal synchronously, before the new one has loaded.
    expect(first.closed).toBe(true);
    await shell.whenStable();
    expect(shown()).toEqual(['Done']);

    document.querySelector<HTMLElement>('sl-layer button')!.click();
    // The service still holds the modal that the button closed. Closing it again does nothing, so
    // `closed` gets no third value.
    modals.closeActiveModal();
    expect(shown()).toEqual([]);
    expect(closed).toEqual([undefined, 7]);
  });

  it("requires the container that the app's frame registers", async () => {
    const { container, template } = createShell().componentInstance;
    const other = createShell().componentInstance.container;
    const ready = modals.waitForModalContainerReady();
    expect(() => modals.open(template())).toThrow(
      'SlModalService.setModalContainer() must be called before SlModalService.open()',
    );

    modals.setModalContainer(container);
    await ready;
    // A container that isn't the registered one is ignored, so the resolved promise stays.
    // Clearing the registered one creates a new, pending promise.
    modals.clearModalContainer(other);
    expect(modals.waitForModalContainerReady()).toBe(ready);
    modals.clearModalContainer(container);
    expect(modals.waitForModalContainerReady()).not.toBe(ready);
  });
});
