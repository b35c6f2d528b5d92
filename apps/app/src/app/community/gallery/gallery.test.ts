/*
 * Checks two sequences that depend on timing: the viewer may close only after the report form has
 * opened, and the search field must keep what was typed when the trimmed query comes back. Both
 * tests render the component within a prepared session and steer the time themselves, the first
 * with a subject and the second with fake timers.
 */
import { inputBinding, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { Subject, firstValueFrom } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { GalleryItemSchema } from '#generated/gallery';
import { ContentReportService } from '#app/community/content/content-report-service.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { createSinglePhoto } from './viewer/photo-sequence.ts';
import { SlGalleryLightboxComponent } from './viewer/sl-gallery-lightbox-component.ts';
import SlHomeGalleryComponent from './sl-home-gallery-component.ts';

it('closes the viewer only after the report form has opened', async () => {
  await contentSession('amara-okonkwo');
  const opened = new Subject<void>();
  const open = vi.spyOn(TestBed.inject(ContentReportService), 'backAndOpenReportOverlay');
  // The promise stays pending until `opened` emits, which lets the test look at the state in
  // between.
  open.mockReturnValue(firstValueFrom(opened));
  const photo = create(GalleryItemSchema, { galleryPhotoUuid: 'photo' });
  const source = TestBed.runInInjectionContext(() => createSinglePhoto(() => photo));
  const fixture = TestBed.createComponent(SlGalleryLightboxComponent, {
    bindings: [inputBinding('source', () => source), inputBinding('total', () => 1)],
  });
  const closed = vi.fn();
  fixture.componentInstance.closed.subscribe(closed);
  await fixture.whenStable();

  const buttons = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
  [...buttons].find(({ textContent }) => textContent.includes('Report'))!.click();
  expect(open).toHaveBeenCalledWith('photo');
  // A viewer that closes directly on the click would fail here.
  expect(closed).not.toHaveBeenCalled();
  opened.next();
  // Promise callbacks run only after the current code, so the check has to be repeated until the
  // event arrives.
  await vi.waitFor(() => expect(closed).toHaveBeenCalledOnce());
});

it('keeps the blank after the first word of a search', async () => {
  // Fakes just these two functions, so promises still settle by themselves.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  await contentSession('amara-okonkwo');
  const query = signal<string | undefined>(undefined);
  const fixture = TestBed.createComponent(SlHomeGalleryComponent, {
    bindings: [inputBinding('query', query)],
  });
  TestBed.tick();
  const field = (fixture.nativeElement as HTMLElement).querySelector('input')!;
  field.value = 'garden ';
  field.dispatchEvent(new Event('input'));
  vi.advanceTimersByTime(1000);
  // Plays the part of the route, which returns the query without the trailing blank.
  query.set('garden');
  TestBed.tick();
  expect(field.value).toBe('garden ');
  // The heading of the gallery shows all photos again.
  query.set(undefined);
  TestBed.tick();
  expect(field.value).toBe('');
});
