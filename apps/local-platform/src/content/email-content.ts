/*
 * Sends content by email to the people who can read it, once it is visible. `send` checks the
 * content and the caller's rights, stores the request for the placement and waits for
 * `whenVisible`. `deliver` then puts one mail for each recipient into the region's outbox. The
 * stored request decides whether a waiting delivery still counts, so a newer request or
 * `withdrawEmail` cancels it.
 */
import { Code, ConnectError } from '@connectrpc/connect';
import { ContentType } from '#domain/content/content-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { EmailContentSendRequest } from '#generated/email_content';
import { EmailContent } from '#generated/services/email_content';
import { callerOf } from '../caller.ts';
import { groups } from '../groups/groups.ts';
import { outbox } from '../outbox.ts';
import { platformService } from '../platform-service.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import type { Person, School } from '../school.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { kindOf } from './content-kind.ts';
import { requireEditable } from './content-rights.ts';
import { placementsOf, whenVisible } from './content-store.ts';
import { type Placement, ownerGroupHashOf } from './placement.ts';
import { plainText } from './plain-text.ts';
import { readersOf } from './readers-of.ts';

const ALLOWED_TYPES: readonly ContentType[] = [
  ContentType.POST,
  ContentType.VIDEO,
  ContentType.EVENT,
  ContentType.ANNOUNCEMENT,
  ContentType.POLL,
  ContentType.CHALLENGE,
  ContentType.INSPIRATION,
];

/** The latest request for each placement. It replaces the earlier ones that still wait. */
const requests = new WeakMap<Placement, EmailContentSendRequest>();

/** Call this when something is called off that people can't see yet. */
export const withdrawEmail = (placement: Placement): boolean => requests.delete(placement);

/**
 * The readers are worked out at delivery and not when the request is made, so people who join in
 * between are included.
 */
function deliver(school: School, placement: Placement, request: EmailContentSendRequest): void {
  const { roleType, includeUnregistered } = request;
  const { content, contextHash } = placement;
  const group = groups(school).get(ownerGroupHashOf(placement));
  // An empty `roleType` admits every role. With `['READ_ONLY']`, a registered person in another
  // role is left out, as is anybody without an address.
  const isRecipient = ({ email, isRegistered, role }: Person) =>
    !!email &&
    (isRegistered || includeUnregistered) &&
    (!roleType.length || roleType.includes(role));
  const mail = {
    subject: `New in ${group?.name ?? sorlaRecord(school).name}`,
    text: plainText(kindOf(content).text(content.data)),
    link: `/home(o:view/${contextHash})`,
  };
  const recipients = readersOf(school, placement, 'post').filter(isRecipient);
  outbox(school.region).unshift(...recipients.map(({ email }) => ({ ...mail, to: email })));
}

/**
 * Owning the group isn't enough without the owners' permission. Content outside a group has no
 * such owner, so it needs the general one.
 */
function mayEmail(actor: SchoolActor, placement: Placement): boolean {
  const group = groups(actor.school).get(ownerGroupHashOf(placement));
  return (
    actor.has(Permission.EMAIL_CONTENT) ||
    (group?.ownerHash === actor.person.hash && actor.has(Permission.EMAIL_CONTENT_AS_GROUP_OWNER))
  );
}

export const emailContent = platformService(
  EmailContent,
  { send: 'signed in', config: 'signed in' },
  school => ({
    config: () => ({ allowedContentType: [...ALLOWED_TYPES] }),

    send(request, context) {
      const actor = actorOf(school, callerOf(context));
      const content = requireEditable(actor, request.contentHash);
      // A recurring series is sent once, not once for each occurrence.
      const placement = placementsOf(school, content).find(
        ({ owner, state }) => state !== 'deleted' && ['sorla', 'group'].includes(owner.type),
      );
      if (!placement || !ALLOWED_TYPES.includes(kindOf(content).contentType)) {
        throw new ConnectError('This content cannot be sent by email', Code.FailedPrecondition);
      }
      requireRight(mayEmail(actor, placement));
      // Store the request before waiting: if the callback ran first, it would find no match and
      // send nothing.
      requests.set(placement, request);
      whenVisible(school, placement, () => {
        // Compares the request objects themselves. If A waits and B is sent for the same
        // placement, A's callback finds B and does nothing, so people get one mail.
        if (requests.get(placement) === request) deliver(school, placement, request);
      });
      return {};
    },
  }),
);
