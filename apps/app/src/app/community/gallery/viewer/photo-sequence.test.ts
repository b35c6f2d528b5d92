/*
 * Tests how the viewer's place in a sectioned list follows steps and changes to the list. Each
 * test opens one photo in a fake source with seven photos in two sections, then changes the
 * source's signals and compares what is shown. The fake counts the requests for more photos but
 * never loads any, so the tests add sections themselves.
 */
import { signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it } from 'vitest';
import type { GalleryItem, GallerySection } from '#generated/gallery';
import { createPhotoSequence } from './photo-sequence.ts';

const section = (...uuids: string[]) => ({
  itemId: uuids.join(),
  item: {
    item: uuids.map(galleryPhotoUuid => ({ galleryPhotoUuid }) as GalleryItem),
  } as GallerySection,
});

/**
 * `opened` is created once, because the sequence compares it by identity: a new object for each
 * read would send the viewer back to the opened photo whenever the list changes.
 */
function open(uuid: string) {
  const entries = signal([section('a', 'b'), section('c', 'd', 'e', 'f', 'g')]);
  const frontExhausted = signal(false);
  const opened = { uuid };
  let sought = 0;
  const source = {
    entries,
    frontExhausted,
    isFrontLoading: signal(false),
    seekFront: () => {
      sought++;
    },
  };
  const sequence = TestBed.runInInjectionContext(() =>
    createPhotoSequence(
      () => source,
      () => opened,
    ),
  );
  // The tick runs the effect that asks for more photos, so `sought()` is up to date after this
  // call. The window becomes text such as `a0 b1 c2`, each uuid followed by its index.
  const shown = () => {
    TestBed.tick();
    const window = sequence.window().map(({ photo, index }) => `${photo.galleryPhotoUuid}${index}`);
    return [sequence.current()?.photo.galleryPhotoUuid, window.join(' ')];
  };
  return { entries, frontExhausted, sequence, shown, sought: () => sought };
}

// More is requested from index 7 - 3 = 4, so `c` at index 2 causes no request and `e` at index 4
// does. Three further steps lead to index 7, just past `g`, where nothing is shown until `h`
// arrives at that index.
it('steps over the end of a section, and asks for more before the loaded photos end', () => {
  const { entries, sequence, shown, sought } = open('b');
  expect(shown()).toEqual(['b', 'a0 b1 c2']);
  sequence.step(1);
  expect([shown(), sought()]).toEqual([['c', 'b1 c2 d3'], 0]);
  sequence.step(1);
  sequence.step(1);
  expect([shown()[0], sought() > 0]).toEqual(['e', true]);
  sequence.step(1);
  sequence.step(1);
  sequence.step(1);
  expect([shown()[0], sequence.hasNext()]).toEqual([undefined, false]);
  entries.update(all => [...all, section('h')]);
  expect(shown()[0]).toBe('h');
});

// With `new` in front, `d` moves from index 3 to 4. After its deletion `e` is at index 4 and takes
// its place.
it('keeps the photo when others are added, and goes on to the next when it is deleted', () => {
  const { entries, shown } = open('d');
  shown();
  entries.set([section('new', 'a', 'b'), section('c', 'd', 'e')]);
  expect(shown()).toEqual(['d', 'c3 d4 e5']);
  entries.set([section('new', 'a', 'b'), section('c', 'e')]);
  expect(shown()).toEqual(['e', 'c3 e4']);
});

// `z` has no index at first, which counts as being near the end and so triggers the request. Once
// loaded, it is found by its uuid, not replaced by the first photo.
it('waits for a photo that is not loaded yet', () => {
  const { entries, frontExhausted, shown, sought } = open('z');
  expect([shown()[0], sought() > 0]).toEqual([undefined, true]);
  entries.update(all => [...all, section('y', 'z')]);
  frontExhausted.set(true);
  expect(shown()[0]).toBe('z');
});
