import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, test, vi } from 'vitest';
import { SlProgressiveImageComponent } from './sl-progressive-image-component.ts';

/** Pictures load when the test calls their function. Those named "broken" fail. */
const waiting = new Map<string, () => void>();
class WaitingImage {
  src = '';
  decode = () =>
    new Promise<void>((resolve, reject) =>
      waiting.set(this.src, this.src.includes('broken') ? reject : resolve),
    );
}
beforeEach(() => {
  waiting.clear();
  vi.stubGlobal('Image', WaitingImage);
});

async function arrive(url: string) {
  waiting.get(url)!();
  await new Promise(resolve => setTimeout(resolve));
}

async function show(...images: string[]) {
  const fixture = TestBed.createComponent(SlProgressiveImageComponent);
  fixture.componentRef.setInput('images', images);
  await fixture.whenStable();
  return fixture;
}

test('shows the better picture even if a smaller one is broken', async () => {
  const { componentInstance } = await show('blur', 'broken', 'sharp');
  expect([componentInstance.image(), componentInstance.loading()]).toEqual(['', true]);
  await arrive('blur');
  expect(componentInstance.image()).toBe('blur');
  await arrive('broken');
  await arrive('sharp');
  expect([componentInstance.image(), componentInstance.loading()]).toEqual(['sharp', false]);
});

test("doesn't show pictures of a previous list", async () => {
  const fixture = await show('old');
  fixture.componentRef.setInput('images', ['new']);
  await fixture.whenStable();
  await arrive('old');
  expect(fixture.componentInstance.image()).toBe('');
  await arrive('new');
  expect(fixture.componentInstance.image()).toBe('new');
});
