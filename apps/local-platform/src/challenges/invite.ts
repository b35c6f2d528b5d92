/*
 * Records who is invited to a challenge and notifies them. The hashes are narrowed twice, first to
 * people not yet invited and then to those who may see the challenge, and only the second group
 * enters the challenge's `invited` map.
 */
import { NotificationType } from '#domain/notification/notification-type.ts';
import { clock } from '../clock.ts';
import { whenVisible } from '../content/content-store.ts';
import { maySee } from '../content/may-see.ts';
import type { Placement } from '../content/placement.ts';
import { plainText } from '../content/plain-text.ts';
import { escapeHtml } from '../escape-html.ts';
import { notify } from '../notifications/notify.ts';
import { visiblePerson } from '../people/visible-people.ts';
import { type SchoolActor, actorOf } from '../roles/actor-of.ts';
import type { ChallengeData } from './challenge.ts';

/**
 * Invites each person once. Returns those who can't open the challenge, for example because they
 * aren't in its group.
 */
export function invite(
  actor: SchoolActor,
  challenge: Placement<ChallengeData>,
  personHashes: readonly string[],
): string[] {
  const { school } = actor;
  const { invited } = challenge.content.data;
  // A scheduled challenge is checked as if it were already published.
  const now = clock.now();
  // The date can only move back, so one in the past stays as it is. The spread makes a copy, and
  // the stored placement keeps its own date.
  const published = { ...challenge, publishAt: new Date(Math.min(+now, +challenge.publishAt)) };
  // The set drops repeated hashes, so one call can't list a person twice.
  const wanted = [...new Set(personHashes)].filter(hash => !invited.has(hash));
  const canOpen = (hash: string) => {
    const person = visiblePerson(school, actor.person, hash);
    return !!person && !person.isArchived && maySee(actorOf(school, person), published);
  };
  const admitted = wanted.filter(canOpen);
  for (const hash of admitted) invited.set(hash, now);
  whenVisible(school, challenge, () => {
    notify(school, admitted, () => ({
      notificationType: NotificationType.CHALLENGE_INVITE,
      title: 'New challenge for you',
      body: escapeHtml(plainText(challenge.content.data.info.title)),
      action: {
        case: 'actionOpenContent',
        value: { contentContextHash: challenge.contextHash },
      },
    }));
  });
  // The loop above has put the admitted people in the map, so what is left are those `canOpen`
  // turned down.
  return wanted.filter(hash => !invited.has(hash));
}
