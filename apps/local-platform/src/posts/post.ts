/*
 * Defines posts as a kind of content, with their searchable parts, cards and rules for writing.
 * Both cards build on the same shared fields and differ mainly in how they carry the body. The
 * shared authoring calls receive two functions from here: one merges the deltas of an edit into
 * the stored post, the other validates a post and returns it with its HTML filtered.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { isBlank } from '#domain/content/is-blank.ts';
import { Permission } from '#domain/role/permission.ts';
import type { DeltaPostInfo, PostInfo } from '#generated/post';
import { Post } from '#generated/services/post';
import { applyListDelta } from '../content/apply-list-delta.ts';
import { AUTHORING_ACCESS, authoringCalls } from '../content/authoring-calls.ts';
import { contentKind } from '../content/content-kind.ts';
import { TEXT_LIMITS, allowedHtml, requireLength } from '../content/written-text.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { platformService } from '../platform-service.ts';
import { readDeltas } from '../read-deltas.ts';
import { type SchoolActor, requireRight } from '../roles/actor-of.ts';
import type { School } from '../school.ts';

function sharedFields(school: School, post: PostInfo) {
  const { title, logoAnchor, customLogoAsset, studioContentInfo } = post;
  return {
    title,
    logoAnchor,
    // Lists from earlier versions contain empty entries.
    image: post.asset.filter(Boolean).map(path => imageInfoOf(school, path)),
    ...(customLogoAsset && { customLogoImage: imageInfoOf(school, customLogoAsset) }),
    ...(studioContentInfo?.designedSvg && { designedSvg: studioContentInfo.designedSvg }),
  };
}

export const postKind = contentKind<PostInfo>({
  typeString: 'post',
  // A designed post also has text inside its SVG data, so that is added to the title and body.
  text: ({ title, body, studioContentInfo }) =>
    [title, body, ...Object.values(studioContentInfo?.designedSvg?.svgData ?? {})].join('\n'),
  pictures: ({ asset, customLogoAsset }) => [...asset, customLogoAsset].filter(Boolean),
  isDesigned: ({ studioContentInfo }) => !!studioContentInfo,
  shortView(post, facts, { school }) {
    const fields = sharedFields(school, post);
    // The first picture stands for the post on its card. Without pictures, the field is left out.
    const [featuredImage] = fields.image;
    return {
      case: 'shortCard',
      value: {
        ...facts,
        ...fields,
        body: post.body,
        imageCount: fields.image.length,
        ...(featuredImage && { featuredImage }),
      },
    };
  },
  longView: (post, facts, { school }) => ({
    case: 'longCard',
    value: { ...facts, ...sharedFields(school, post), fullBody: post.body },
  }),
});

function check(actor: SchoolActor, post: PostInfo, before?: PostInfo): PostInfo {
  // Only a title that is new needs the right. Keeping "A" or clearing it passes, while changing
  // "A" to "B" doesn't.
  const hasNewTitle = !!post.title && post.title !== before?.title;
  requireRight(!hasNewTitle || actor.has(Permission.CONTENT_POST_SET_TITLE));
  // Empty asset entries don't count as pictures, so blank texts with a list of one empty path are
  // an empty post. A design alone is enough.
  const isEmpty = isBlank(post.title) && isBlank(post.body) && !post.asset.some(Boolean);
  if (isEmpty && !post.studioContentInfo) {
    throw new ConnectError('The post is empty', Code.InvalidArgument);
  }
  requireLength(post.title, TEXT_LIMITS.headline);
  requireLength(post.body, TEXT_LIMITS.body);
  // Throws if a path doesn't belong to an uploaded picture.
  sharedFields(actor.school, post);
  // An unchanged body isn't filtered again by the rights of whoever edits, for example, just the
  // pictures.
  return post.body === before?.body ? post : { ...post, body: allowedHtml(actor, post.body) };
}

export const postService = platformService(Post, AUTHORING_ACCESS, school =>
  authoringCalls(school, postKind, {
    check,
    // Fields without a delta, such as the logo and the design, stay as they are.
    change: (post, { title, body, assetList }: DeltaPostInfo) => ({
      ...post,
      ...readDeltas({ title, body }),
      asset: applyListDelta(post.asset, assetList),
    }),
  }),
);
