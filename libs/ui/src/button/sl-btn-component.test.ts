import { Component, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, test, vi } from 'vitest';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { TRACK_EVENT } from '../press/track-event.ts';
import { SlBtnComponent } from './sl-btn-component.ts';

@Component({
  imports: [SlBtnComponent],
  template: `
    <sl-btn id="end" [disabled]="disabled()" [loading]="loading()" (pressed)="pressed()"
      >End</sl-btn
    >
  `,
})
class HostComponent {
  readonly disabled = signal(false);
  readonly loading = signal(false);
  readonly pressed = vi.fn();
}

async function createButton() {
  const trackEvent = vi.fn();
  TestBed.configureTestingModule({ providers: [{ provide: TRACK_EVENT, useValue: trackEvent }] });
  const fixture = TestBed.createComponent(HostComponent);
  await fixture.whenStable();
  const button = (fixture.nativeElement as HTMLElement).querySelector('button')!;
  return {
    host: fixture.componentInstance,
    stable: () => fixture.whenStable(),
    button,
    trackEvent,
  };
}

test('reports each press once, also to analytics', async () => {
  const { host, stable, button, trackEvent } = await createButton();
  button.click();
  button.click(); // waited while the page was busy
  expect(host.pressed).toHaveBeenCalledOnce();
  expect(trackEvent.mock.calls).toEqual([['end']]);

  await stable();
  button.click();
  expect(host.pressed).toHaveBeenCalledTimes(2);
});

test.each(['disabled', 'loading'] as const)('takes no press while %s', async state => {
  const { host, stable, button, trackEvent } = await createButton();
  host[state].set(true);
  await stable();
  button.click();
  expect(host.pressed).not.toHaveBeenCalled();
  expect(trackEvent).not.toHaveBeenCalled();
});

test('Enter at the end of a scan is not for the button', async () => {
  const { button } = await createButton();
  const press = (key: string, timeStamp: number) => {
    const event = new KeyboardEvent('keydown', { key, cancelable: true });
    Object.defineProperty(event, 'timeStamp', { value: timeStamp });
    return button.dispatchEvent(event);
  };
  press('7', 1000);
  expect(press('Enter', 1010)).toBe(false);
  expect(press('Enter', 1500)).toBe(true);
});

test.each([
  [false, '_blank'],
  [true, '_self'],
])('in the phone shell (%s) a link opens in %s', async (isNativeApp, target) => {
  TestBed.configureTestingModule({
    providers: [{ provide: AppRuntimeService, useValue: { isNativeApp: () => isNativeApp } }],
  });
  const fixture = TestBed.createComponent(SlBtnComponent);
  fixture.componentRef.setInput('href', 'https://help.test');
  fixture.componentRef.setInput('target', '_blank');
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).querySelector('a')!.target).toBe(target);
});
