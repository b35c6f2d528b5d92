export { SlCommentListViewComponent } from './sl-comment-list-view-component.ts';
export { SlFeedCommentViewComponent } from './sl-feed-comment-view-component.ts';
