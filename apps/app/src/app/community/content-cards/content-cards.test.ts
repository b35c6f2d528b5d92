/*
 * Renders cards in the TestBed and checks what a person sees or sets off: where taps, keys and a
 * long press lead, what a draft leaves out, who may reply, and when a poll shows its results. The
 * interaction tests share `drawGardenPost`, which loads a real feed entry and records navigation
 * instead of performing it. The other tests build a small view by hand and bind it as `content`.
 * Each test waits for `contentSession` before it injects a service or creates a component.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router } from '@angular/router';
import { create } from '@bufbuild/protobuf';
import { expect, it, vi } from 'vitest';
import {
  FeedCommentSchema,
  LongCardViewSchema,
  ShortPollCardViewSchema,
} from '#generated/content_view';
import { ContentEvents } from '#app/community/content/content-events.ts';
import { ContentFeedService } from '#app/community/content/content-feed-service.ts';
import { ContentViewStateService } from '#app/community/content/content-view-state-service.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { roleSettings } from '#local-platform/roles/roles.ts';
import { SlPollShortCardComponent } from './components/sl-poll-short-card-component.ts';
import { SlLongCardComponent } from './post/sl-long-card-component.ts';
import { SlContentFeedItemComponent } from './components/sl-content-feed-item-component.ts';
import { SlShortCardComponent } from './components/sl-short-card-component.ts';

async function drawGardenPost() {
  await contentSession('theo-lindqvist');
  // The spy must be in place before the card is drawn, so that a tap is recorded and no route is
  // loaded.
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  const page = { offset: 0, limit: 1, filter: { query: 'raised beds' } };
  const [entry] = await TestBed.inject(ContentFeedService).getContentFeed(page);
  const fixture = TestBed.createComponent(SlContentFeedItemComponent, {
    bindings: [inputBinding('content', () => entry!.item)],
  });
  const card = fixture.nativeElement as HTMLElement;
  // The group's name may arrive after the first drawing. Without this wait, a test could look for
  // the group link too early.
  await expect.poll(() => card.textContent).toContain('Posted in Garden Club');
  const find = (selector: string) => card.querySelector<HTMLElement>(selector)!;
  // Takes the second element of the commands array, the one with the outlets, from each recorded
  // call. It is a function so that a test can read the calls made up to that moment.
  const outlets = () => navigate.mock.calls.map(([[, target]]) => target as object);
  return { find, outlets };
}

const opened = { outlets: { o: ['view', 'new-beds'] } };

// The title and the comment count open the post, while the like button, the menu button and the
// avatar must not let their click open it as well. The group link leads to the primary outlet and
// empties the other two with null. Comparing the whole list also catches a tap that navigates
// twice.
it.each([
  ['h2', [opened]],
  ['.comments', [opened]],
  ['sl-like button', []],
  ['sl-ellipsis button', []],
  ['sl-avatar', []],
  [
    'sl-posted-in a',
    [{ outlets: { primary: ['groups', 'view', 'garden-club'], o: null, search: null } }],
  ],
])('a tap on %s of a card goes where it should', async (selector, expected) => {
  const { find, outlets } = await drawGardenPost();
  find(selector).click();
  expect(outlets()).toEqual(expected);
});

it('opens by Enter, and leaves the wishes of the comment count once', async () => {
  const { find, outlets } = await drawGardenPost();
  // This key event bubbles up to the article, which must ignore it because it comes from a button.
  // Only the second Enter, on the article itself, may open the post, hence one entry in the list.
  find('sl-like button').dispatchEvent(
    new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }),
  );
  find('article').dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  expect(outlets()).toEqual([opened]);

  find('.comments').click();
  const state = TestBed.inject(ContentViewStateService);
  // Reading a wish uses it up: the first call gets true, the second false. Otherwise the comment
  // field would take the focus again on a later visit.
  expect([1, 2].map(() => state.consumeWish('new-beds', 'commentInputFocus'))).toEqual([
    true,
    false,
  ]);
});

it('opens the menu once for a long press, and not the content under it', async () => {
  const { find, outlets } = await drawGardenPost();
  const menus: string[] = [];
  TestBed.inject(ContentEvents).onContextMenuOpen.subscribe(one =>
    menus.push(one.contentContextHash),
  );
  // No pointerup follows, so the press counts as held, and the poll below waits until the menu has
  // been requested.
  find('h2').dispatchEvent(
    new PointerEvent('pointerdown', { pointerType: 'touch', bubbles: true }),
  );
  await expect.poll(() => menus.length).toBe(1);
  // A browser can send these two events after a long press. Neither may request a second menu or
  // open the post.
  find('h2').dispatchEvent(new MouseEvent('contextmenu', { bubbles: true }));
  find('h2').click();
  expect([menus, outlets()]).toEqual([['new-beds'], []]);
});

it('draws a draft without hashes, and offers nothing that would need them', async () => {
  await contentSession('clara-whitlock');
  // Only `fullBody` is set, so the hashes keep their protobuf defaults. The markup shows that the
  // text survives while the event attribute is dropped.
  const draft = create(LongCardViewSchema, { fullBody: '<img src=x onerror="alert(1)">Hello' });
  const fixture = TestBed.createComponent(SlLongCardComponent, {
    bindings: [inputBinding('content', () => draft)],
  });
  await fixture.whenStable();
  const card = fixture.nativeElement as HTMLElement;
  expect(card.textContent).toContain('Hello');
  // Buttons may be drawn for a draft, but only disabled ones.
  expect(card.querySelector('[onerror], button:enabled')).toBeNull();
});

// With an empty list, the student's own setting decides, as the first two rows show.
// `commentsAllowed: false` overrules it in the third. A list on the card replaces the setting in
// both directions: STUDENT on it may reply although the setting is off, and a list with only
// TEACHER shuts students out although it is on.
it.each([
  [[], true, true, ['Reply']],
  [[], true, false, []],
  [[], false, true, []],
  [['STUDENT'], false, true, ['Reply']],
  [['TEACHER'], true, true, []],
])('for %j, students on the list: %s, comments on: %s, offers a student %j', async (...row) => {
  const [roles, commentPermittable, commentsAllowed, offered] = row;
  const { school } = await contentSession('theo-lindqvist');
  // The settings object is changed in place, so this has to happen before the component first
  // works out the right to comment.
  roleSettings(school)['STUDENT']!.commentPermittable = commentPermittable;
  const comment = [create(FeedCommentSchema, { body: 'Hello', commentContextHash: 'hello' })];
  const fixture = TestBed.createComponent(SlShortCardComponent, {
    bindings: [
      inputBinding('content', () => ({ comment, commentsAllowed })),
      inputBinding('commentRoles', () => roles),
    ],
  });
  await fixture.whenStable();
  const buttons = [
    ...(fixture.nativeElement as HTMLElement).querySelectorAll('sl-feed-comment-view button'),
  ];
  // Other buttons of the comment are filtered out, so the test depends only on whether Reply is
  // offered.
  expect(buttons.map(one => one.textContent.trim()).filter(text => text === 'Reply')).toEqual(
    offered,
  );
});

// Counts of 6 and 4 give one share for each choice. When all counts are 0, no share is drawn,
// although `totalChoiceCount` is 10.
it.each([
  [[6, 4], 2],
  [[0, 0], 0],
])('a closed poll with the counts %j shows %i shares', async ([yes, no], shares) => {
  await contentSession('theo-lindqvist');
  const poll = create(ShortPollCardViewSchema, {
    showResults: true,
    pollClosed: true,
    hasResponded: -1,
    totalChoiceCount: 10,
    choice: [
      { choiceId: 1, choice: { case: 'text', value: 'Yes' }, count: yes! },
      { choiceId: 2, choice: { case: 'text', value: 'No' }, count: no! },
    ],
  });
  const fixture = TestBed.createComponent(SlPollShortCardComponent, {
    bindings: [inputBinding('content', () => poll)],
  });
  await fixture.whenStable();
  const results = [...(fixture.nativeElement as HTMLElement).querySelectorAll('sl-odometer')];
  expect(results).toHaveLength(shares);
});

// The choice has the id 0 and `hasResponded` is 0, so a plain truthiness check would take this
// answer for none. The poll isn't closed here, unlike in the test above.
it('shows the results to people with the first choice, and an unknown icon by its name', async () => {
  await contentSession('theo-lindqvist');
  const poll = create(ShortPollCardViewSchema, {
    showResults: true,
    hasResponded: 0,
    totalChoiceCount: 1,
    choice: [{ choiceId: 0, choice: { case: 'icon', value: 'emotive-proud' }, count: 1 }],
  });
  const fixture = TestBed.createComponent(SlPollShortCardComponent, {
    bindings: [inputBinding('content', () => poll)],
  });
  await fixture.whenStable();
  const choice = (fixture.nativeElement as HTMLElement).querySelector('.choices button')!;
  expect(choice.querySelector('sl-odometer')).not.toBeNull();
  // The icon name "emotive-proud" is shown without its prefix. Text meant only for screen readers
  // is left out of the comparison.
  expect(choice.querySelector('span:not(.visually-hidden)')!.textContent).toBe('proud');
});
