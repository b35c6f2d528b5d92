/*
 * Checks the kind of picture and the splitting of the title, with names put in brackets so that
 * one string shows both. The cases cover a name inside another, markup characters in a name, a
 * type that outranks the person, and an unknown type.
 */
import { type MessageInitShape, create } from '@bufbuild/protobuf';
import { expect, it } from 'vitest';
import { NotificationSchema } from '#generated/notification';
import { notificationLook } from './notification-look.ts';

const about = (displayName: string, other = '') =>
  ({
    case: 'displayPerson',
    value: { person: { displayName }, otherPerson: { displayName: other } },
  }) as const;

it.each<[MessageInitShape<typeof NotificationSchema>, string, string]>([
  [
    { title: '<i>Al</i> and Alma met Al', display: about('Al', 'Alma') },
    'avatar',
    '[Al] and [Alma] met [Al]',
  ],
  [{ title: '&lt;b&gt;(J.) wrote', display: about('<b>(J.)') }, 'avatar', '[<b>(J.)] wrote'],
  [{ title: 'Al won', display: about('Al'), notificationType: 'POINTS_POLL' }, 'points', 'Al won'],
  [{ title: 'No display', notificationType: 'FROM_A_NEWER_BACKEND' }, 'avatar', 'No display'],
])('draws %j once, with names as text', (init, kind, text) => {
  // create() fills in defaults, so each case lists only the fields it is about.
  const { picture, title } = notificationLook(create(NotificationSchema, init));
  expect(picture.kind).toBe(kind);
  // Joining the parts also shows that no text was lost or doubled.
  expect(title.map(part => (part.isName ? `[${part.text}]` : part.text)).join('')).toBe(text);
});
