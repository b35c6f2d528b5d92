/*
 * Checks how the user agent decides between shell and browser and between platforms, and which
 * models count as having a home button. A stub replaces the document, so each case sets its own
 * user agent.
 */
import { DOCUMENT } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import { AppRuntimeService } from './app-runtime-service.ts';
import { hasHomeButton } from './has-home-button.ts';

const IPHONE = 'Mozilla/5.0 (iPhone; CPU iPhone OS 18_0 like Mac OS X)';
const CHROMEBOOK = 'Mozilla/5.0 (X11; CrOS x86_64 16093) Kiosk';
/**
 * Matches both the shell's name and Android, so it must not count as a browser.
 */
const SHELL = 'Mozilla/5.0 (Linux; Android 15) com.sorla.app/7.9.0 Kiosk';

it.each([
  [IPHONE, { native: [], browser: ['ios'] }],
  [CHROMEBOOK, { native: [], browser: [] }],
  [SHELL, { native: ['android'], browser: [] }],
])('knows where it runs: %s', async (userAgent, expected) => {
  // The listener is dropped, so "deviceready" never fires.
  const document = { defaultView: { navigator: { userAgent } }, addEventListener: () => undefined };
  TestBed.configureTestingModule({ providers: [{ provide: DOCUMENT, useValue: document }] });
  const runtime = TestBed.inject(AppRuntimeService);
  const platforms = ['ios', 'android'] as const;
  expect({
    native: platforms.filter(platform => runtime.isNativeApp(platform)),
    browser: platforms.filter(platform => runtime.isBrowserApp(platform)),
  }).toEqual(expected);
  // In the shell this call would wait forever for "deviceready", so only browser cases ask for it.
  if (!runtime.isNativeApp()) expect(await runtime.getDeviceInfo()).toEqual({ userAgent });
});

it('knows which models have a home button', () => {
  // "iPad6,30" guards against comparing by prefix: 30 is not a listed variant, although 3 is.
  expect(['iPhone10,3', 'iPad6,3', 'iPad6,30', ''].map(hasHomeButton)).toEqual([
    false,
    true,
    false,
    false,
  ]);
});
