export { ContentType } from './content-type.ts';
export { isPollClosed, pollLayoutName } from './poll-state.ts';
export { type ContentTypeInfo, ContentTypeString, contentTypeInfo } from './content-type-string.ts';
export { mayComment } from './may-comment.ts';
export { isVideo } from './is-video.ts';
export { toFeedComments } from './to-feed-comments.ts';
export { type VideoSite, videoSiteOf } from './video-site-of.ts';
export { EMOTIVE_ICONS } from './emotive-icons.ts';
