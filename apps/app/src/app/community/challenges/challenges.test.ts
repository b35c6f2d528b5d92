/*
 * Runs the challenge services, drafts and composer controls against the local platform, whose seed
 * module is imported only for its side effect. Tests that need stored content first open a
 * `contentSession` for one person, then inject services or create components from the same
 * `TestBed`. Signals and effects settle asynchronously, so results are polled with `vi.waitFor`,
 * often with a `TestBed.tick()` to run pending effects.
 */
import { Component, EnvironmentInjector, createEnvironmentInjector, signal } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { ActivatedRoute } from '@angular/router';
import { of } from 'rxjs';
import { expect, it, vi } from 'vitest';
import { BannerType } from '#domain/banner/banner-type.ts';
import { ChallengePrivacy } from '#domain/challenge/challenge-values.ts';
import { FileUploader } from '#ui/source/file-uploader.ts';
import { challengeService } from '#local-platform/challenges/challenge-calls.ts';
import { challengeResponseService } from '#local-platform/challenges/response-calls.ts';
import type { ChallengeData } from '#local-platform/challenges/challenge.ts';
import '#local-platform/challenges/seed-challenges.ts';
import { contentStore } from '#local-platform/content/content-store.ts';
import type { Content } from '#local-platform/content/placement.ts';
import { bannerLibrary } from '#local-platform/libraries/banner-library.ts';
import { ChallengeContentInfoService } from '#app/community/challenge-data/challenge-content-info-service.ts';
import { ChallengeInvitesService } from '#app/community/challenge-data/challenge-invites-service.ts';
import { injectResponseStack } from '#app/community/challenge-data/response-stack.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { injectResponseDraft } from './answer/inject-response-draft.ts';
import { ChallengeComposerDraft } from './composer/challenge-draft.ts';
import { ProgramContentManager } from './composer/program-content-manager.ts';
import { SlPicturePickerComponent } from './composer/sl-picture-picker-component.ts';
import { SlColorSelectComponent } from './library/sl-color-select-component.ts';

const SERVICES = [challengeService, challengeResponseService, bannerLibrary];

/**
 * Opens a composer draft as if the route had these params. Each call builds its own child
 * injector, so several drafts with different routes can exist side by side while sharing the
 * services of the test's root injector.
 */
function openDraft(params: Readonly<Record<string, string>>): ChallengeComposerDraft {
  const route = { provide: ActivatedRoute, useValue: { params: of(params) } };
  const parent = TestBed.inject(EnvironmentInjector);
  return createEnvironmentInjector([ChallengeComposerDraft, route], parent).get(
    ChallengeComposerDraft,
  );
}

it('reads a challenge without a due date, with its picture and defaults for unknown values', async () => {
  await contentSession('clara-whitlock', SERVICES);
  const challenges = TestBed.inject(ChallengeContentInfoService);
  const stored = await challenges.getContentInfo('six-word-story-content');
  expect(stored).toMatchObject({
    contextHash: 'six-word-story',
    dueDate: null,
    privacy: ChallengePrivacy.PUBLIC,
    banner: { bannerHash: 'challenge-header-puzzle-piece' },
    badge: null,
  });
});

it('reads on to a response far down the list, and gives up on one that is gone', async () => {
  await contentSession('clara-whitlock', SERVICES);
  @Component({ template: '' })
  class StackComponent {
    readonly stack = injectResponseStack({
      challenge: signal('signs-of-spring'),
      approved: signal(''),
    });
  }
  const { stack } = TestBed.createComponent(StackComponent).componentInstance;
  const shown = () => {
    TestBed.tick();
    return stack.entries()[stack.index()]?.itemId;
  };
  stack.list().seekFront();
  await vi.waitFor(() => expect(stack.entries().length).toBe(20));
  // No entry has this ID, so the seek reads beyond the first 20 entries and then ends by itself,
  // with 40 loaded.
  stack.seekTo('missing');
  await vi.waitFor(() => {
    TestBed.tick();
    expect(stack.isSeeking()).toBe(false);
  });
  expect(stack.entries().length).toBe(40);
  // Indexes run from 0 to 39 here, so 40 is one too far and is held at the last entry.
  stack.moveTo(40);
  expect(stack.index()).toBe(39);
  const wanted = stack.entries()[35]!.itemId;
  stack.seekTo(wanted);
  await vi.waitFor(() => expect(shown()).toBe(wanted));
});

it('finds drafts of earlier versions, which kept one of each kind', async () => {
  const { kept } = await contentSession('clara-whitlock', SERVICES);
  const answer = { ownerContextHash: 'six-word-story', body: 'Keys', asset: '', background: null };
  const publish = { endPinDate: new Date() };
  const challenge = { contentHash: '', type: 'IMAGE', title: 'Shadows', createdHash: 'c', publish };
  // Old entries go in before the drafts open, so that loading finds them and can move them.
  kept.set('slu~clara-whitlock:SorlaChallengeDraft', challenge);
  kept.set('slu~clara-whitlock:SorlaChallengeResponseDraft', answer);
  const [written, photo] = [openDraft({ step: 'text' }), openDraft({ step: 'photo' })];
  const response = TestBed.runInInjectionContext(() =>
    injectResponseDraft(signal('six-word-story')),
  );
  await vi.waitFor(() => {
    TestBed.tick();
    expect([written, photo, response].every(draft => draft.isLoaded())).toBe(true);
  });
  // The stored draft has type `IMAGE`, so the photo step picks it up and the text step starts
  // empty. Its `createdHash` comes back through `created()` and its pin date through `publish()`.
  expect(written.value().title).toBe('');
  expect(photo.value().title).toBe('Shadows');
  expect(photo.created()).toEqual({ contentHash: 'c' });
  expect(photo.publish()).toEqual(publish);
  expect(response.value()).toEqual(answer);
});

it('excludes every role that one of two people has excluded from a challenge', async () => {
  const { school } = await contentSession('clara-whitlock', SERVICES);
  const { data } = contentStore(school).contents.get(
    'six-word-story-content',
  ) as Content<ChallengeData>;
  // Set before the draft opens, so that all three roles are its starting point.
  data.info.allowedRoles = ['STUDENT', 'TEACHER', 'STAFF'];
  const draft = openDraft({ contentHash: 'six-word-story-content' });
  await vi.waitFor(() => {
    TestBed.tick();
    expect(draft.isLoaded()).toBe(true);
  });
  draft.patch({ allowedRoles: ['STUDENT', 'TEACHER'] });
  // Plays a second person's edit. The draft has dropped STAFF and this drops TEACHER, so only
  // STUDENT is left after the refresh; taking either list whole would bring back a role that one
  // of them excluded.
  data.info.allowedRoles = ['STUDENT', 'STAFF'];
  await draft.refresh();
  expect(draft.changes()).toEqual({ allowedRoles: ['STUDENT'] });
});

it('keeps people to invite once, and tells the rows of a sent invitation', async () => {
  await contentSession('clara-whitlock', SERVICES);
  const invites = TestBed.inject(ChallengeInvitesService);
  invites.storeTempChallengeInvitesPeople(['theo-lindqvist']);
  expect(invites.consumeTempChalengeInvitesPeople()).toEqual(['theo-lindqvist']);
  // The first read also empties the store, so a later reader gets an empty array, not the same
  // people again.
  expect(invites.consumeTempChalengeInvitesPeople()).toEqual([]);

  const changes: unknown[] = [];
  invites.onChallengeInviteSuccess.subscribe(change => changes.push(change));
  // An invitation that reached nobody is still announced, with a count of 0.
  invites.emitChallengeInviteSuccess({ challengeContextHash: 'a', invitePeopleCount: 0 });
  expect(changes).toEqual([{ challengeContextHash: 'a', invitePeopleCount: 0 }]);
});

it('places nothing in a program', async () => {
  const manager = TestBed.inject(ProgramContentManager);
  expect(await manager.addContent()).toEqual({ contentContextHash: '', moderationResult: null });
  expect(await manager.getPublishInfo()).toBeNull();
});

// The first color isn't among the offered buttons, so the separate color tile is marked instead;
// `#ffffff` has a button of its own. A custom list of two gives exactly two cells, which leaves no
// room for that tile.
it.each([
  [undefined, 18, '#123456', 'SL-COLOR-TILE'],
  [undefined, 18, '#ffffff', 'BUTTON'],
  [['#123456', '#654321'], 2, '#654321', 'BUTTON'],
])('offers %j as %i colours and marks %s', async (customColorList, count, color, marked) => {
  const fixture = TestBed.createComponent(SlColorSelectComponent);
  fixture.componentRef.setInput('customColorList', customColorList);
  fixture.componentRef.setInput('color', color);
  await fixture.whenStable();
  const cells = [...(fixture.nativeElement as HTMLElement).querySelectorAll(':scope > div > *')];
  expect(cells).toHaveLength(count);
  // Comparing with a list of one also proves that no second cell is marked.
  expect(cells.filter(one => one.matches('.selected')).map(one => one.tagName)).toEqual([marked]);
});

it('waits for an upload, and keeps the picture that was there when the next one fails', async () => {
  Object.assign(URL, { createObjectURL: () => 'blob:badge', revokeObjectURL: vi.fn() });
  let upload!: { finish: (asset: string) => void; fail: (error: Error) => void };
  // Leaves each upload pending until the test settles it. A new call replaces `upload`, so
  // `finish` and `fail` act on the latest one.
  const uploadFile = () =>
    new Promise<string>((finish, fail) => {
      upload = { finish, fail };
    });
  // Has to precede the first injection, after which `TestBed` refuses further configuration.
  TestBed.configureTestingModule({
    providers: [{ provide: FileUploader, useValue: { uploadFile } }],
  });
  await contentSession('clara-whitlock', SERVICES);
  const fixture = TestBed.createComponent(SlPicturePickerComponent);
  fixture.componentRef.setInput('label', 'Badge');
  fixture.componentRef.setInput('type', BannerType.BADGE);
  await fixture.whenStable();
  const element = fixture.nativeElement as HTMLElement;
  const input = element.querySelector('input[type=file]')!;
  // The `files` of an input can't be filled with a plain array, so a getter on this element
  // shadows the built-in one.
  Object.defineProperty(input, 'files', {
    get: () => [new File([], 'badge.svg', { type: 'image/svg+xml' })],
  });
  const { isUploading, hasFailed, picture } = fixture.componentInstance;
  input.dispatchEvent(new Event('change'));
  await vi.waitFor(() => expect(isUploading()).toBe(true));
  upload.finish('badge');
  await vi.waitFor(() => expect([isUploading(), picture()]).toEqual([false, { asset: 'badge' }]));

  input.dispatchEvent(new Event('change'));
  await vi.waitFor(() => expect(isUploading()).toBe(true));
  upload.fail(new Error('offline'));
  await vi.waitFor(() => expect(hasFailed()).toBe(true));
  element.querySelector<HTMLElement>('sl-file-upload button')!.click();
  const buttons = () => [...document.querySelectorAll<HTMLElement>('[role=alertdialog] button')];
  const remove = () => buttons().find(one => one.textContent.trim() === 'Remove')!;
  // Until the dialog is open, `remove()` finds no button and the click throws, which makes
  // `waitFor` try again.
  await vi.waitFor(() => remove().click());
  // Removing clears only the failed upload; the picture from the first one stays.
  await vi.waitFor(() => expect([hasFailed(), picture()]).toEqual([false, { asset: 'badge' }]));
});
