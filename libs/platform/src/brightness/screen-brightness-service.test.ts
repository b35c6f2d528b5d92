/*
 * Checks that brightness steps run one after another. The fake plugin changes its level only in a
 * later task, so two brighten-and-revert pairs called back to back would overlap without a queue.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, onTestFinished, vi } from 'vitest';
import { Monitoring } from '../monitoring/monitoring.ts';
import { ScreenBrightnessService } from './screen-brightness-service.ts';

it("returns to the user's level, also after a quick reopening", async () => {
  const levels = [0.4];
  const brightness = {
    // The last entry is the current level, so an early second read would return 1, and the final
    // revert would then leave the screen at 1 instead of 0.4.
    getBrightness: (answer: (level: number) => void) => answer(levels.at(-1)!),
    setBrightness: (level: number, done: () => void) =>
      setTimeout(() => {
        levels.push(level);
        done();
      }),
  };
  vi.stubGlobal('cordova', { plugins: { brightness } });
  onTestFinished(() => void vi.unstubAllGlobals());
  TestBed.configureTestingModule({ providers: [{ provide: Monitoring, useValue: {} }] });
  const service = TestBed.inject(ScreenBrightnessService);

  service.brighten()();
  service.brighten()();
  await vi.waitFor(() => expect(levels).toEqual([0.4, 1, 0.4, 1, 0.4]));
});
