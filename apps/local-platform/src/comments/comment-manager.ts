/*
 * Adds comments to content or to other comments, and returns them in pages. A new comment passes
 * all checks before it is saved, and is then placed under its target, which makes a reply simply a
 * comment placed under a comment. Reading goes through the same store, with `commentPage` building
 * the nested view.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { isBlank } from '#domain/content/is-blank.ts';
import { CommentManager } from '#generated/services/comment_manager';
import { callerOf } from '../caller.ts';
import { publicPersonView } from '../people/person-view.ts';
import { contentKind } from '../content/content-kind.ts';
import { mayCommentOn } from '../content/content-rights.ts';
import { place, save } from '../content/content-store.ts';
import { actingAt, requireLive, requireThread } from '../content/may-see.ts';
import { allowedHtml } from '../content/written-text.ts';
import { platformService } from '../platform-service.ts';
import { actorOf, requireRight } from '../roles/actor-of.ts';
import { commentPage } from './comment-page.ts';

/**
 * The data of a comment is its HTML text. Its place is the content or the comment to which it
 * replies.
 */
export const commentKind = contentKind<string>({ typeString: 'comment', text: html => html });

const access = { addComment: 'signed in', fetchComments: 'signed in' } as const;

export const commentManager = platformService(CommentManager, access, school => ({
  addComment({ contextHash, text }, context) {
    const actor = actorOf(school, callerOf(context));
    const target = requireLive(actor, contextHash);
    requireRight(mayCommentOn(actor, target));
    // The check for emptiness uses the result of `allowedHtml` and not the text as sent, because
    // that result is what gets stored.
    const html = allowedHtml(actor, text);
    if (isBlank(html)) throw new ConnectError('The comment is empty', Code.InvalidArgument);

    const comment = save(school, commentKind, actor.person, html);
    // The target's own hash makes the comment its child, whether the target is a post or a
    // comment.
    const owner = { type: 'context', hash: target.contextHash } as const;
    const { placement, verdict } = place(school, comment, owner);
    // Returns the stored HTML, which may differ from what the client sent. The verdict is spread
    // last, so its fields win over equal names.
    return {
      newCommentContextHash: placement.contextHash,
      newCommentText: html,
      newCommentPersonView: publicPersonView(actor.person),
      ...verdict,
    };
  },

  fetchComments({ contextHash, page }, context) {
    // Both the access check and the page use this viewer, and not the plain actor of the caller.
    const viewer = actingAt(actorOf(school, callerOf(context)), contextHash);
    return { comment: commentPage(viewer, requireThread(viewer, contextHash), page) };
  },
}));
