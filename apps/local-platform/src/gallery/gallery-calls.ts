/*
 * Answers the calls of the photo gallery for one school. Reads go through findPhotos or
 * requirePhoto, which both rely on photoRights, so lists, totals and single photos agree on who
 * sees what. Creating checks the tags first, then stores each image as a photo of its own and
 * records what moderation found. Lists are served in sections of photos by day, either as a live
 * stream or page by page.
 */
import { randomUUID } from 'node:crypto';
import { create } from '@bufbuild/protobuf';
import { Code, ConnectError, type HandlerContext } from '@connectrpc/connect';
import { subDays } from 'date-fns/subDays';
import { Permission } from '#domain/role/permission.ts';
import type { SorlaGalleryCreateRequest } from '#generated/gallery';
import { ModerationResultSchema } from '#generated/moderation';
import { SorlaGallery } from '#generated/services/sorla_gallery';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { hasGroupRight } from '../groups/group-access.ts';
import { groups } from '../groups/groups.ts';
import type { ListSource } from '../lists/list-source.ts';
import { liveList } from '../lists/live-list.ts';
import { pageOf } from '../lists/page-of.ts';
import { moderate } from '../moderation/moderate.ts';
import { recordStep } from '../moderation/moderation-cases.ts';
import { notifyOfReport } from '../moderation/notify-of-report.ts';
import { actingOn } from '../moderation/subject.ts';
import { platformService } from '../platform-service.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import { sorlaSettings } from '../sorla/sorla-settings.ts';
import { type PhotoQuery, findPhotos, toSections } from './find-photos.ts';
import { mayDeletePhoto, photoRights } from './photo-rights.ts';
import { photoView } from './photo-view.ts';
import { type Photo, addPhoto, deletePhoto, photosOf } from './photos.ts';

const access = {
  getPhoto: 'signed in',
  create: [Permission.GALLERY_ADD_PHOTO, Permission.SORLA_MANAGE],
  delete: 'signed in',
  summary: 'signed in',
  getPhotoTotal: 'signed in',
  streamV2: 'signed in',
  streamV2Control: 'signed in',
  fetchGalleryPhotos: 'signed in',
} as const;

const NEW_FOR_DAYS = 7;
/**
 * Counts photos, while the limit of fetchGalleryPhotos counts sections.
 */
const MOST_IN_PREVIEW = 12;
/** The width of a row in the preview, relative to its height. */
const PREVIEW_RATIO = 4;

type Section = ReturnType<typeof toSections>[number];

export const galleryCalls = platformService(SorlaGallery, access, school => {
  // Refuses the call when the gallery is switched off. Calls for a single photo don't need this,
  // since maySee checks the same switch.
  const actorIn = (context: HandlerContext) => {
    requireRight(sorlaSettings(school).featureToggle.photoGalleryEnabled);
    return actorOf(school, callerOf(context));
  };
  // With a query, the source is fixed to it. Without one, as for the live list, the query is read
  // from the filter of each request.
  const sections = (query?: PhotoQuery): ListSource<Section> => ({
    find(caller, filter) {
      // A list turns out empty when the gallery is off, where actorIn would throw.
      if (!sorlaSettings(school).featureToggle.photoGalleryEnabled) return [];
      // A missing filter or a value that isn't text becomes an empty string, which findPhotos
      // treats as no restriction.
      const wanted = (key: keyof PhotoQuery) => {
        const value = filter?.keyValues[key]?.values.value;
        return typeof value === 'string' ? value : '';
      };
      const asked = query ?? {
        query: wanted('query'),
        contentHash: wanted('contentHash'),
        groupHash: wanted('groupHash'),
      };
      const viewer = actorOf(school, caller);
      return toSections(viewer, findPhotos(viewer, asked));
    },
    // The id consists of the day and a part number that starts at 0, so the sections of a busy day
    // stay distinct.
    idOf: ({ id }) => id,
    rules: { query: () => true, contentHash: () => true, groupHash: () => true },
    batch: 6,
  });
  const live = liveList(school, sections());

  /** Also finds photos of other schools for a super administrator who moderates them. */
  function requirePhoto(context: HandlerContext, galleryPhotoUuid: string) {
    // The actor may now belong to the photo's school instead of the caller's. Code that follows
    // has to use actor.school, or it would look in the wrong store.
    const actor = actingOn(actorOf(school, callerOf(context)), { galleryPhotoUuid });
    const photo = photosOf(actor.school).get(galleryPhotoUuid);
    if (photo && photoRights(actor).maySee(photo)) return { actor, photo };
    // A hidden photo gives the same error as one that doesn't exist, so the answer doesn't reveal
    // that it is there.
    throw new ConnectError('No such photo', Code.NotFound);
  }

  return {
    streamV2: live.stream,
    streamV2Control: live.control,

    getPhoto({ galleryPhotoUuid }, context) {
      const { actor, photo } = requirePhoto(context, galleryPhotoUuid);
      return { photo: photoView(actor, photo) };
    },

    create(request, context) {
      const actor = actorIn(context);
      // Comes before anything is stored: a forbidden tag rejects the whole request, not just one
      // photo.
      const tags = readTags(actor, request);
      // Looks up all images before the loop below adds the first photo, so that an error here
      // can't leave half of the upload behind.
      const images = request.imageAsset.map(path => ({ path, image: imageInfoOf(school, path) }));
      const results = images.map(({ path, image }) => {
        // The shared description is checked again with each image. A bad description therefore
        // affects all photos of the request.
        const { findings, isBlocked, verdict } = moderate(school, request.description, [path]);
        const photo: Photo = {
          ...tags,
          uuid: randomUUID(),
          image,
          description: request.description,
          authorHash: actor.person.hash,
          addedAt: clock.now(),
          state: isBlocked ? 'blocked' : 'live',
        };
        // A blocked photo is stored too, because moderators must be able to open it and publish it
        // later.
        addPhoto(school, photo);
        // Findings don't imply a block. A photo with findings that isn't blocked stays live, but
        // gets a case and a notification; a blocked one gets only the case.
        if (findings[0]) {
          const status = isBlocked ? 'BLOCKED' : 'REPORTED';
          const target = { galleryPhotoUuid: photo.uuid };
          recordStep(school, target, { status, findings, reasonIndex: findings[0].reasonIndex });
          if (!isBlocked) notifyOfReport(school, target);
        }
        return { photo, verdict };
      });
      // Stands in for images whose verdict carries no result, so that both arrays below have one
      // entry per image, in the order of the request.
      const passed = create(ModerationResultSchema, { allPassed: true });
      return {
        galleryPhotoUuid: results.map(({ photo }) => photo.uuid),
        moderationResult: results.map(({ verdict }) => verdict.moderationResult ?? passed),
      };
    },

    delete({ galleryPhotoUuid }, context) {
      const { actor, photo } = requirePhoto(context, galleryPhotoUuid);
      requireRight(mayDeletePhoto(actor, photo));
      // Moderators can still see deleted photos, so a second deletion can get this far. It reports
      // false and changes nothing.
      if (photo.state === 'deleted') return { success: false };
      deletePhoto(actor.school, photo, actor.person);
      // The deletion above uses actor.school because a super administrator may be acting on
      // another school.
      return { success: true };
    },

    summary({ eventContentHash: contentHash, groupHash }, context) {
      const actor = actorIn(context);
      // The result is sorted from new to old, which is why the slice below yields the newest
      // photos.
      const found = findPhotos(actor, { contentHash, groupHash });
      const newSince = subDays(clock.now(), NEW_FOR_DAYS);
      return {
        photoTotal: found.length,
        newPhotosCount: found.filter(({ addedAt }) => addedAt > newSince).length,
        newestPhotos: found.slice(0, MOST_IN_PREVIEW).map(photo => photoView(actor, photo)),
        photoAspectRatioPerRow: PREVIEW_RATIO,
      };
    },

    getPhotoTotal({ searchQuery: query, eventContentHash: contentHash, groupHash }, context) {
      return { photoTotal: findPhotos(actorIn(context), { query, contentHash, groupHash }).length };
    },

    fetchGalleryPhotos({ limit, offset, searchQuery: query, contentHash, groupHash }, context) {
      // Limit and offset apply to sections: a limit of 3 can return up to 72 photos.
      const source = sections({ query, contentHash, groupHash });
      return { photos: pageOf(source, actorIn(context).person, { offset, limit }).items };
    },
  };
});

/**
 * Returns the tagged hashes. Throws for people and events that the actor can't see, and for groups
 * to which they can't add photos.
 */
function readTags(actor: SchoolActor, { tag: tags }: SorlaGalleryCreateRequest) {
  const { school } = actor;
  // Sets drop duplicates, so tagging the same person twice leaves one hash.
  const hashes = {
    people: new Set<string>(),
    groups: new Set<string>(),
    contents: new Set<string>(),
  };
  const { seesEvent } = photoRights(actor);
  for (const { tag } of tags) {
    switch (tag.case) {
      case 'personTag': {
        // People only have to exist in the school. Groups and events below also depend on the
        // actor's rights.
        requireRight(school.people.has(tag.value.personHash));
        hashes.people.add(tag.value.personHash);
        break;
      }
      case 'groupTag': {
        const group = groups(school).get(tag.value.groupHash);
        requireRight(!!group && hasGroupRight(actor, group, 'addPhotos'));
        hashes.groups.add(group.hash);
        break;
      }
      case 'contentTag': {
        requireRight(seesEvent(tag.value.contentHash));
        hashes.contents.add(tag.value.contentHash);
        break;
      }
      // A tag without a value is skipped and doesn't fail the request.
      case undefined:
    }
  }
  return {
    people: [...hashes.people],
    groups: [...hashes.groups],
    contents: [...hashes.contents],
  };
}
