import { Code, ConnectError } from '@connectrpc/connect';
import { ContentType } from '#domain/content/content-type.ts';
import { Permission } from '#domain/role/permission.ts';
import type { EmailContentSendRequest } from '#generated/email_content';
import { EmailContent } from '#generated/services/email_content';
import { callerOf } from '../caller.ts';
import { clock } from '../clock.ts';
import { groups, rankOf } from '../groups/groups.ts';
import { outbox } from '../outbox.ts';
import { platformService } from '../platform-service.ts';
import { type SchoolActor, actorOf, requireRight } from '../roles/actor-of.ts';
import { type Person, type School, schoolData } from '../school.ts';
import { sorlaRecord } from '../sorla/sorla-record.ts';
import { kindOf } from './content-kind.ts';
import { requireEditable } from './content-rights.ts';
import { contentPublished, placementsOf } from './content-store.ts';
import { maySee } from './may-see.ts';
import { type Placement, isInWindow, ownerGroupHashOf } from './placement.ts';
import { plainText } from './plain-text.ts';

const ALLOWED_TYPES: readonly ContentType[] = [
  ContentType.POST,
  ContentType.VIDEO,
  ContentType.EVENT,
  ContentType.ANNOUNCEMENT,
  ContentType.POLL,
  ContentType.CHALLENGE,
  ContentType.INSPIRATION,
];

/** The requests for content that is scheduled or blocked. */
const waiting = schoolData(() => new Map<Placement, EmailContentSendRequest>());

contentPublished.on((school, placement) => {
  const request = waiting(school).get(placement);
  waiting(school).delete(placement);
  if (request) deliver(school, placement, request);
});

function deliver(school: School, placement: Placement, request: EmailContentSendRequest): void {
  const { roleType, includeUnregistered } = request;
  const { content, contextHash } = placement;
  const group = groups(school).get(ownerGroupHashOf(placement));
  const isRecipient = (person: Person) =>
    !!person.email &&
    !person.isArchived &&
    (person.isRegistered || includeUnregistered) &&
    (!roleType.length || roleType.includes(person.role)) &&
    // Managers may read every group, but get mails only from their own.
    (!group || ['MEMBER', 'OWNER'].includes(rankOf(group, person) ?? '')) &&
    maySee(actorOf(school, person), placement);
  const mail = {
    subject: `New in ${group?.name ?? sorlaRecord(school).name}`,
    text: plainText(kindOf(content).text(content.data)),
    link: `/home(o:view/${contextHash})`,
  };
  const recipients = [...school.people.values()].filter(isRecipient);
  outbox(school.region).unshift(...recipients.map(({ email }) => ({ ...mail, to: email })));
}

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
      if (placement.state === 'live' && isInWindow(placement, clock.now())) {
        deliver(school, placement, request);
      } else {
        waiting(school).set(placement, request);
      }
      return {};
    },
  }),
);
