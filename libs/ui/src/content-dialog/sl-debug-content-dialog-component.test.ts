/*
 * Checks that a rejected `republish` callback ends in a visible message and a usable button.
 */
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { expect, it, vi } from 'vitest';
import { OverlayHost } from '../layer/overlay-host.ts';
import { SlDebugContentDialogComponent } from './sl-debug-content-dialog-component.ts';

it('reports that publishing failed, and lets the user try again', async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  TestBed.configureTestingModule({ providers: [provideRouter([])] });
  const republish = vi.fn().mockRejectedValue(new Error('No connection'));
  TestBed.inject(OverlayHost).openDialog(SlDebugContentDialogComponent, {
    data: { contentContextHash: 'fair', republish },
  });
  TestBed.tick();
  // The first button republishes by `contentContextHash`, which is why the callback is expected to
  // receive "fair".
  const button = document.querySelector<HTMLButtonElement>('sl-layer footer button')!;
  button.click();

  await vi.waitFor(() => expect(document.body.textContent).toContain('Failed to republish'));
  expect(republish).toHaveBeenCalledExactlyOnceWith('fair');
  // Holds because `isRepublishing` is cleared after a failure too; otherwise both buttons would
  // stay disabled.
  expect(button.disabled).toBe(false);
});
