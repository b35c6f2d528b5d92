/*
 * Tests the gallery through its service clients, so that access rules, moderation and the deletion
 * of groups take part as they do in real calls. Each test sets up its own platform at a fixed time
 * and signs in as different people. The imports without names matter: they seed events and photos
 * and register the listener that deletes a private group's photos.
 */
import { Code, createClient } from '@connectrpc/connect';
import { expect, it } from 'vitest';
import { SorlaGallery } from '#generated/services/sorla_gallery';
import { ContentReportManager } from '#generated/services/content_report_manager';
import '../events/seed-events.ts';
import { SCHOOL_MORNING } from '../clock.ts';
import { contentStore } from '../content/content-store.ts';
import { deleteGroup } from '../groups/delete-group.ts';
import { storeSvg } from '../home/seed-pictures.ts';
import { contentReportManager } from '../moderation/content-report-manager.ts';
import { roleSettings } from '../roles/roles.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { testPlatform } from '../test-platform.ts';
import { galleryCalls } from './gallery-calls.ts';
import './follow-groups.ts';
import './seed-photos.ts';

/**
 * The constants name the part each person plays in these tests. The hashes refer to seeded people.
 */
const [TEACHER, MEMBER, STUDENT, OWNER] = [
  'clara-whitlock',
  'mei-tanaka',
  'ivo-petrov',
  'helen-marchetti',
];
const ROBOTICS = { tag: { case: 'groupTag' as const, value: { groupHash: 'robotics-team' } } };
const DENIED = { code: Code.PermissionDenied };

/**
 * A fresh school for each test, since the tests change settings, delete groups and block events.
 */
function setUp() {
  const { school, transportFor } = testPlatform([galleryCalls, contentReportManager], {
    now: SCHOOL_MORNING,
  });
  const as = (person: string) => createClient(SorlaGallery, transportFor(person));
  const reportsOf = (person: string) => createClient(ContentReportManager, transportFor(person));
  // The smallest picture that will do. Tests reuse its path for several photos, because each path
  // in a request becomes a photo of its own.
  const picture = storeSvg(
    school,
    'test',
    '<svg xmlns="http://www.w3.org/2000/svg" width="4" height="3"/>',
  );
  return { school, as, reportsOf, picture };
}

it('shows the photos of a private group to its members and the managers alone', async () => {
  const { as } = setUp();
  const totals = await Promise.all(
    [MEMBER, OWNER, STUDENT].map(async one => (await as(one).getPhotoTotal({})).photoTotal),
  );
  // Equal totals show that the manager sees what the member sees. The student's total must be
  // lower, as the private group has at least one photo.
  expect(totals[0]).toBe(totals[1]);
  expect(totals[2]).toBeLessThan(totals[0]!);
  const scope = { groupHash: 'robotics-team' };
  const { newestPhotos } = await as(MEMBER).summary(scope);
  const { galleryPhotoUuid } = newestPhotos[0]!;
  // Asking for the whole group is denied openly, while a single photo from it is reported as not
  // found.
  await expect(as(STUDENT).summary(scope)).rejects.toMatchObject(DENIED);
  await expect(as(STUDENT).getPhoto({ galleryPhotoUuid })).rejects.toMatchObject({
    code: Code.NotFound,
  });
});

it('adds photos as the role settings and the groups allow, and lets the author delete them', async () => {
  const { school, as, picture } = setUp();
  const photo = { imageAsset: [picture], description: 'A kite' };
  const {
    galleryPhotoUuid: [uuid],
  } = await as(MEMBER).create({ ...photo, tag: [ROBOTICS] });
  await expect(as(STUDENT).create({ ...photo, tag: [ROBOTICS] })).rejects.toMatchObject(DENIED);
  // One word comes from the description and the other from the tagged group, so both are searched.
  // A total of 1 also proves that the student's refused request stored nothing.
  expect((await as(MEMBER).getPhotoTotal({ searchQuery: 'kite robotics' })).photoTotal).toBe(1);

  const galleryPhotoUuid = uuid!;
  // Denied rather than not found: this person can see the photo but neither wrote it nor may
  // delete those of others.
  await expect(as('amara-okonkwo').delete({ galleryPhotoUuid })).rejects.toMatchObject(DENIED);
  expect((await as(MEMBER).delete({ galleryPhotoUuid })).success).toBe(true);
  // Lists contain live photos only, so a deleted one no longer counts, even for its author.
  expect((await as(MEMBER).getPhotoTotal({ searchQuery: 'kite' })).photoTotal).toBe(0);

  // The photo has no tag here, so only the role setting can be the reason for the refusal.
  roleSettings(school)['STUDENT']!.galleryPermittable = false;
  await expect(as(STUDENT).create(photo)).rejects.toMatchObject(DENIED);
  // Has to come last, because it closes the gallery for everybody in this school.
  sorlaSettings(school).featureToggle.photoGalleryEnabled = false;
  await expect(as(TEACHER).summary({})).rejects.toMatchObject(DENIED);
});

it('keeps the photos of a deleted group, except those of a private one', async () => {
  const { school, as, picture } = setUp();
  // Adds a photo to the group and deletes the group right away, so callers get a photo whose group
  // is already gone.
  const add = async (groupHash: string) => {
    const tag = [{ tag: { case: 'groupTag' as const, value: { groupHash } } }];
    const { galleryPhotoUuid } = await as(OWNER).create({ imageAsset: [picture], tag });
    deleteGroup(school, groupHash, { hash: OWNER });
    return { galleryPhotoUuid: galleryPhotoUuid[0]! };
  };
  // The photo outlives its group and can still be opened, but the tag for the group is no longer
  // shown.
  expect((await as(STUDENT).getPhoto(await add('garden-club'))).photo).toMatchObject({ tag: [] });
  // Counted between the two groups, so it includes the photo that was kept.
  const { photoTotal } = await as(OWNER).getPhotoTotal({});
  const hidden = await add('staff-room');
  await expect(as(TEACHER).getPhoto(hidden)).rejects.toMatchObject({ code: Code.NotFound });
  // The owner sees hidden photos too, so an unchanged total means the photo was deleted with its
  // group and not merely concealed.
  expect((await as(OWNER).getPhotoTotal({})).photoTotal).toBe(photoTotal);
});

it.each(['blocked', 'deleted'] as const)('leaves out the tag of a %s event', async state => {
  const { school, as } = setUp();
  // Reads the photo anew each time, since the tags are worked out for each request.
  const tagsInPhoto = async () => {
    const { newestPhotos } = await as(STUDENT).summary({
      eventContentHash: 'ice-cream-social-content',
    });
    return newestPhotos[0]!.tag.map(({ tag }) => tag.case);
  };
  expect(await tagsInPhoto()).toContain('contentTag');
  // Changes only the event's placement. The photo must still be listed afterwards, or the helper
  // would fail on an empty list.
  contentStore(school).placements.get('ice-cream-social')!.state = state;
  expect(await tagsInPhoto()).not.toContain('contentTag');
});

it('keeps a blocked photo from everybody but moderators, who publish it', async () => {
  const { as, reportsOf, picture } = setUp();
  const {
    galleryPhotoUuid: [uuid],
    moderationResult,
  } = await as(STUDENT).create({
    imageAsset: [picture, picture],
    description: 'A rudeword',
  });
  // Both photos share the description, so both fail, although the picture itself is harmless.
  expect(moderationResult.map(({ allPassed }) => allPassed)).toEqual([false, false]);
  const galleryPhotoUuid = uuid!;
  await expect(as(MEMBER).getPhoto({ galleryPhotoUuid })).rejects.toMatchObject({
    code: Code.NotFound,
  });
  // Without tags, only the blocked state can hide the photo. The owner gets past it with the right
  // to manage reports.
  expect((await as(OWNER).getPhoto({ galleryPhotoUuid })).photo?.authorPersonHash).toBe(STUDENT);
  // Overriding the decision makes the photo live, so the member who was refused above can now open
  // it.
  await reportsOf(OWNER).override({ galleryPhotoUuid });
  expect((await as(MEMBER).getPhoto({ galleryPhotoUuid })).photo).toBeDefined();
});

it('sorts photos into sections by day, none longer than 24', async () => {
  const { as, picture } = setUp();
  // Thirty photos on one day exceed the 24 of a section, so at least 6 move on to a second one.
  await as(TEACHER).create({ imageAsset: Array.from({ length: 30 }, () => picture) });
  const { photos } = await as(TEACHER).fetchGalleryPhotos({ limit: 3 });
  const sections = photos.map(({ item }) => [item!.title, item!.item.length]);
  // The second section belongs to the same day and so has no title. Its length is left open,
  // because seeded photos from that day may be in it too.
  expect(sections.slice(0, 2)).toEqual([
    ['Today', 24],
    ['', expect.any(Number)],
  ]);
  // The next day gets a title again. It has no year because the photo is from the current one.
  expect(sections[2]![0]).toBe('Monday, May 11');
});
