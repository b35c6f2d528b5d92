import { Permission } from '#domain/role';
import type { PostInfo } from '#generated/post';
import { Post } from '#generated/services/post';
import { callerOf } from '../caller.ts';
import { applyListDelta } from '../content/apply-list-delta.ts';
import { contentKind } from '../content/content-kind.ts';
import { requireAuthoring, requireEditable } from '../content/content-rights.ts';
import { save, update } from '../content/content-store.ts';
import { imageInfoOf } from '../file-upload/image-info-of.ts';
import { platformService } from '../platform-service.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import type { School } from '../school.ts';

function sharedFields(school: School, post: PostInfo) {
  const { title, logoAnchor, customLogoAsset, studioContentInfo } = post;
  return {
    title,
    logoAnchor,
    image: post.asset.map(path => imageInfoOf(school, path)),
    ...(customLogoAsset && { customLogoImage: imageInfoOf(school, customLogoAsset) }),
    ...(studioContentInfo?.designedSvg && { designedSvg: studioContentInfo.designedSvg }),
  };
}

export const postKind = contentKind<PostInfo>({
  typeString: 'post',
  text: ({ title, body, studioContentInfo }) =>
    [title, body, ...Object.values(studioContentInfo?.designedSvg?.svgData ?? {})].join('\n'),
  pictures: ({ asset, customLogoAsset }) => [...asset, customLogoAsset].filter(Boolean),
  isDesigned: ({ studioContentInfo }) => !!studioContentInfo,
  shortView(post, facts, { school }) {
    const fields = sharedFields(school, post);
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
  const hasNewTitle = !!post.title && post.title !== before?.title;
  requireRight(!hasNewTitle || actor.has(Permission.CONTENT_POST_SET_TITLE));
  // This throws for a path that is no uploaded picture.
  sharedFields(actor.school, post);
  return post;
}

const access = { new: 'signed in', update: 'signed in', getInfo: 'signed in' } as const;

export const postService = platformService(Post, access, school => ({
  new(post, context) {
    const actor = actorOf(school, callerOf(context));
    requireAuthoring(actor, postKind);
    return { contentHash: save(school, postKind, actor.person, check(actor, post)).hash };
  },

  update({ contentHash, title, body, assetList }, context) {
    const actor = actorOf(school, callerOf(context));
    const content = requireEditable(actor, contentHash, postKind);
    const { data } = content;
    const changed = {
      ...data,
      title: title?.newString ?? data.title,
      body: body?.newString ?? data.body,
      asset: applyListDelta(data.asset, assetList),
    };
    return update(school, content, check(actor, changed, data));
  },

  getInfo: ({ query }, context) =>
    requireEditable(actorOf(school, callerOf(context)), query, postKind).data,
}));
