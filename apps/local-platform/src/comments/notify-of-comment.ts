/*
 * Listens for published content and, if it is a comment, tells the people concerned. The author of
 * the target comes first and the mentioned people after, all through `notifyOnce`, which shares
 * the set `notified` and so gives a person just the first reason that applies. The text is built
 * by a callback from the current state, not stored.
 */
import { cutText } from '#domain/text/cut-text.ts';
import { contentPublished, contentStore } from '../content/content-store.ts';
import { maySee, rootOf } from '../content/may-see.ts';
import { plainText } from '../content/plain-text.ts';
import { escapeHtml } from '../escape-html.ts';
import { type NotificationContent, notify } from '../notifications/notify.ts';
import { displayNameOf, publicPersonView } from '../people/person-view.ts';
import { actorOf } from '../roles/actor-of.ts';
import { commentKind } from './comment-manager.ts';

const MOST_CHARACTERS = 120;
const MENTION = /<sl-mention hash="([^"]+)"/g;

/** Notifies the author of the content or comment, and the people whom the comment mentions. */
contentPublished.on((school, placement) => {
  const { content, owner } = placement;
  const author = school.people.get(content.authorHash);
  if (!author || !commentKind.is(content) || owner.type !== 'context') return;
  const target = contentStore(school).placements.get(owner.hash)!.content;
  // Starting with the author means that nobody is notified of their own comment or mention.
  const notified = new Set([author.hash]);

  function notifyOnce(personHash: string, verb: string, rest: string): void {
    const person = school.people.get(personHash);
    // People who can't see the comment must not receive its text through a mention.
    if (!person || notified.has(personHash) || !maySee(actorOf(school, person), placement)) return;
    notified.add(personHash);
    // A reply may be several levels deep, but the action opens the content at the top of the
    // thread.
    const { contextHash: contentContextHash } = rootOf(school, placement);
    const describe = (): NotificationContent => {
      const writer = school.people.get(content.authorHash) ?? author!;
      return {
        title: `${escapeHtml(displayNameOf(writer))} ${verb} ${rest}`,
        body: escapeHtml(cutText(plainText(content.data as string), MOST_CHARACTERS)),
        display: { case: 'displayPerson', value: { person: publicPersonView(writer), verb } },
        action: { case: 'actionOpenContent', value: { contentContextHash } },
      };
    };
    // Once the comment is no longer live, the callback returns nothing, so its text isn't shown.
    notify(school, [person], () => (placement.state === 'live' ? describe() : undefined));
  }

  if (commentKind.is(target)) notifyOnce(target.authorHash, 'replied', 'to you');
  else notifyOnce(target.authorHash, 'commented', 'on what you shared');
  for (const [, hash] of content.data.matchAll(MENTION)) notifyOnce(hash!, 'mentioned', 'you');
});
