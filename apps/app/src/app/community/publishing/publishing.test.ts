/*
 * Checks how publish settings travel from the form components through the content managers to the
 * local platform, and back. Most of the manager tests start from a saved post that is in no feed,
 * place or move it, and then read its settings again through a manager. Failures are brought about
 * either by naming a method in the session's `failing` set or by replacing a method on the
 * manager. The tests of the components render them and look at the text or at the changes they
 * report.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError } from '@connectrpc/connect';
import { addDays, startOfMinute } from 'date-fns';
import { expect, it } from 'vitest';
import { PostInfoSchema } from '#generated/post';
import { place, save } from '#local-platform/content/content-store.ts';
import { postKind } from '#local-platform/posts/post.ts';
import { GrpcError } from '#wire/client/grpc-error.ts';
import { ContentMetadataService } from '#app/community/content/content-metadata-service.ts';
import { contentSession } from '#app/community/testing/content-session.ts';
import { SlContentPublishControlsComponent } from './components/sl-content-publish-controls-component.ts';
import { SorlaPublishInfoEditorComponent } from './components/sorla-publish-info-editor-component.ts';
import { GroupContentManager, SorlaContentManager } from './content-manager-service.ts';
import {
  DEFAULT_PUBLISH_INFO,
  applyPublishChanges,
  endsTooEarly,
  toPublishChanges,
  withoutPastDates,
} from './publish-info.ts';

/**
 * Seconds and milliseconds are cut off, so that two calls within the same minute give equal dates.
 * `inDays(0)` is therefore the start of the current minute, not a moment in the future.
 */
const inDays = (days: number) => startOfMinute(addDays(new Date(), days));

/**
 * The post is written straight into the store of the school, without a placement, so each test
 * decides for itself how it gets into a feed. The session has to come first, because it configures
 * the `TestBed` from which the manager is injected.
 */
async function withDraft() {
  const session = await contentSession('helen-marchetti');
  const post = create(PostInfoSchema, { body: 'Hello' });
  const content = save(session.school, postKind, { hash: 'helen-marchetti' }, post);
  return { ...session, content, manager: TestBed.inject(SorlaContentManager) };
}

it('moves only the dates that are named, and reads fresh metadata by both hashes', async () => {
  const { manager, content } = await withDraft();
  const dates = { publishDate: inDays(1), unpublishDate: inDays(9), endPinDate: inDays(3) };
  const placed = await manager.addContent(null, content.hash, {
    ...DEFAULT_PUBLISH_INFO,
    ...dates,
  });
  // A function rather than a value, because the test asks three times and needs the state at that
  // moment. It looks the content up by the hash of its placement, while the manager calls below
  // use the hash of the content itself.
  const metadata = () =>
    TestBed.inject(ContentMetadataService).getContentMetadata({
      contentContextHash: placed!.contentContextHash,
    });
  // Reads the metadata before anything changes. If a copy were kept from here, the last
  // expectation would still see the old dates.
  await metadata();

  // A date of null is removed, while a field that is left out stays as it was. The publish date
  // and the end of the pin aren't named here, so both must survive.
  await manager.moveContent(null, content.hash, {
    unpublishDate: null,
    commentRoleTypes: ['STAFF'],
  });
  expect(await manager.getPublishInfo(null, content.hash)).toEqual({
    ...dates,
    unpublishDate: null,
    commentRoleTypes: ['STAFF'],
  });
  await manager.unpinContent(await metadata());
  // In the metadata, 0n stands for a date that isn't set, where the publish info has null.
  expect(await metadata()).toMatchObject({ unpublishTimestamp: 0n, pinEndTimestamp: 0n });
});

it('removes a pin by its date where the backend has no other call for it', async () => {
  const { manager, content } = await withDraft();
  const dates = { publishDate: inDays(1), endPinDate: inDays(3) };
  const info = { ...DEFAULT_PUBLISH_INFO, ...dates };
  const { contentContextHash } = (await manager.addContent(null, content.hash, info))!;
  const metadata = TestBed.inject(ContentMetadataService);
  const missing = new GrpcError(new ConnectError('', Code.Unimplemented));
  // Sets the method on this one instance, so that it rejects as a backend would that doesn't know
  // the call. `unpinContent` must then take its other way, by moving the date.
  Object.assign(manager, { unpin: () => Promise.reject(missing) });
  await manager.unpinContent(await metadata.getContentMetadata({ contentContextHash }));
  // Only the end of the pin is gone. The publish date must not be lost when the pin is removed by
  // way of the dates.
  expect(await manager.getPublishInfo(null, content.hash)).toMatchObject({
    ...dates,
    endPinDate: null,
  });
});

it('finds the problem of a draft that is published after both of its dates', () => {
  // Both dates are past: one by five days, the other by three. The past publish date becomes null,
  // which means now, and an end three days ago is then too early, although it was after the
  // original publish date.
  const dates = { publishDate: inDays(-5), unpublishDate: inDays(-3) };
  const info = applyPublishChanges(DEFAULT_PUBLISH_INFO, withoutPastDates(dates, inDays(0)));
  expect([info.publishDate, endsTooEarly(info)]).toEqual([null, true]);
});

it('lets staff change the date of their post in a group while an edit of it is blocked', async () => {
  const { school } = await contentSession('oskar-brandt');
  const post = create(PostInfoSchema, { body: 'A rudeword' });
  const content = save(school, postKind, { hash: 'oskar-brandt' }, post);
  // Saved and placed directly in the store, so the post is in the group although its text would
  // not pass as an edit. The move below changes only the date and must not fail on that text.
  place(school, content, { type: 'group', hash: 'staff-room' });
  const manager = TestBed.inject(GroupContentManager);
  const changes = { publishDate: inDays(1) };
  await manager.moveContent(null, content.hash, changes);
  expect(await manager.getPublishInfo(null, content.hash)).toMatchObject(changes);
});

it('keeps the roles that a colleague has excluded from the comments meanwhile', async () => {
  const { manager, content } = await withDraft();
  await manager.addContent(null, content.hash, DEFAULT_PUBLISH_INFO);
  const opened = (await manager.getPublishInfo(null, content.hash))!;
  expect(opened.commentRoleTypes).toEqual(expect.arrayContaining(['STUDENT', 'PARENT', 'STAFF']));
  // Both rounds start from the same `opened` settings, like two people who opened the form at the
  // same time. The second list still contains STUDENT, so saving it as it stands would bring back
  // the role that the first round removed. `toPublishChanges` gets the opened settings too, so
  // that only the difference counts.
  for (const excluded of ['STUDENT', 'PARENT']) {
    const commentRoleTypes = opened.commentRoleTypes!.filter(role => role !== excluded);
    const changes = toPublishChanges(opened, { commentRoleTypes });
    await manager.setCommentingRoles(content.hash, changes);
  }
  const saved = await manager.getPublishInfo(null, content.hash);
  expect(saved!.commentRoleTypes).toEqual(
    opened.commentRoleTypes!.filter(role => role !== 'STUDENT' && role !== 'PARENT'),
  );
});

it('keeps the placement when only the commenting roles fail', async () => {
  const { manager, content, failing, notices } = await withDraft();
  // An empty list is still a choice of roles, unlike the default, and so needs the second call,
  // `setCommentingRoles`.
  const info = { ...DEFAULT_PUBLISH_INFO, commentRoleTypes: [] };
  // The first attempt fails at the placement. Once `addContent` is taken out of the set, the
  // second attempt gets as far as the roles and fails there.
  failing.add('addContent').add('setCommentingRoles');
  expect(await manager.addContent(null, content.hash, info)).toBeUndefined();
  failing.delete('addContent');
  const placed = await manager.addContent(null, content.hash, info);

  // Exactly one placement is left after two attempts, and it is the one returned. A failure of the
  // roles neither undoes it nor hides it from the caller.
  expect(content.contextHashes).toEqual([placed!.contentContextHash]);
  expect(notices()).toEqual([
    expect.stringContaining('could not be published'),
    expect.stringContaining('who may comment'),
  ]);
});

it("gives content in a group that group's commenting roles, and only to the group's manager", async () => {
  const { manager, content } = await withDraft();
  const inGroups = TestBed.inject(GroupContentManager);
  await inGroups.addContent('staff-room', content.hash, DEFAULT_PUBLISH_INFO);
  // The content is placed in a group only, so the manager of the other feed finds no settings for
  // it and answers null instead of those of the group.
  expect(await manager.getPublishInfo(null, content.hash)).toBeNull();
  const info = await inGroups.getPublishInfo('staff-room', content.hash);
  expect(info!.commentRoleTypes).toContain('TEACHER');
});

it('reports a change although the host hands it back, and nothing once it is undone', async () => {
  await contentSession('helen-marchetti');
  const fixture = TestBed.createComponent(SorlaPublishInfoEditorComponent);
  const editor = fixture.componentInstance;
  editor.setPublishInfo({ ...DEFAULT_PUBLISH_INFO, publishDate: inDays(2) });
  // Plays a host that feeds every change straight back as the new input. The editor must go on
  // comparing with the first settings; otherwise the edit would become its own baseline and no
  // change would be left to report.
  editor.publishInfoChange$.subscribe(info => editor.setPublishInfo(info));
  const togglePin = async () => {
    // The switch exists only after rendering, and the second click has to meet the state that the
    // first one left.
    await fixture.whenStable();
    (fixture.nativeElement as HTMLElement).querySelector<HTMLElement>('[role=switch]')!.click();
  };

  await togglePin();
  // Switching the pin on sets its end to 23:59 tomorrow. `setHours` returns a number of
  // milliseconds, hence the new `Date`.
  const endPinDate = new Date(inDays(1).setHours(23, 59));
  expect(editor.getPartialPublishInfo()).toEqual({ endPinDate });
  await togglePin();
  // After the second click nothing differs from the first settings, so the result is an empty
  // object and not an end date of null.
  expect(editor.getPartialPublishInfo()).toEqual({});
});

it('lets the days of a pin be chosen again when the host brings an edit back', async () => {
  await contentSession('helen-marchetti');
  const fixture = TestBed.createComponent(SorlaPublishInfoEditorComponent);
  const endPinDate = new Date(inDays(3).setHours(23, 59));
  fixture.componentInstance.setPublishInfo(DEFAULT_PUBLISH_INFO);
  // The first call had no pin, so this end date counts as an unsaved edit. The editor must show it
  // as a choice of 3 days, not as the time remaining of a pin that is already saved.
  fixture.componentInstance.setPublishInfo({ ...DEFAULT_PUBLISH_INFO, endPinDate });
  await fixture.whenStable();
  const text = (fixture.nativeElement as HTMLElement).textContent;
  expect(text).toContain('3 days');
  expect(text).not.toContain('remaining');
});

it('shows the chosen days of a pin when the form opens again', async () => {
  await contentSession('helen-marchetti');
  const endPinDate = new Date(inDays(3).setHours(23, 59));
  // The inputs are bound at creation, so they are set before the first rendering. Only the end
  // date is passed in; the 3 days have to be worked out from it.
  const fixture = TestBed.createComponent(SlContentPublishControlsComponent, {
    bindings: [inputBinding('pinned', () => true), inputBinding('endPinDate', () => endPinDate)],
  });
  await fixture.whenStable();
  expect((fixture.nativeElement as HTMLElement).textContent).toContain('3 days');
});
