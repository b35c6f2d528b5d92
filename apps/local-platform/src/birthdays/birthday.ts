/*
 * Places a card in the school for each day on which somebody has a birthday, and keeps the chain
 * of days going. postBirthdaysFrom handles days up to now at once and leaves the first later day
 * to runLater, which continues from there. A card stores hashes instead of people, so every view
 * looks them up again and leaves out those who have left since.
 */
import { addDays } from 'date-fns/addDays';
import { format } from 'date-fns/format';
import { isSameDay } from 'date-fns/isSameDay';
import { startOfDay } from 'date-fns/startOfDay';
import { toDate } from '#domain/date/proto-date-converters.ts';
import { clock } from '../clock.ts';
import { contentKind } from '../content/content-kind.ts';
import { place, save } from '../content/content-store.ts';
import { publicPersonView } from '../people/person-view.ts';
import { runLater } from '../run-later.ts';
import type { Person, School } from '../school.ts';

interface Birthday {
  readonly day: Date;
  readonly personHashes: readonly string[];
}

/** Leaves out people who have left since, so that nobody congratulates them. */
const celebrated = (school: School, { personHashes }: Birthday): Person[] =>
  personHashes
    .flatMap(hash => school.people.get(hash) ?? [])
    .filter(({ isArchived }) => !isArchived);

function birthdayFields(school: School, birthday: Birthday) {
  return {
    birthdate: toDate(birthday.day),
    birthdayPerson: celebrated(school, birthday).map(publicPersonView),
    backgroundColor: '#4B4A99',
    lightContent: true,
    gradientOverlap: true,
    gradientSize: 0.25,
  };
}

const birthdayKind = contentKind<Birthday>({
  typeString: 'birthday',
  text: () => '',
  // Once everybody on the card has left, the card itself disappears.
  isVisibleTo: ({ school }, { content }) => celebrated(school, content.data).length > 0,
  shortView: (birthday, facts, { school }) => ({
    case: 'shortBirthdayCard',
    value: { ...facts, ...birthdayFields(school, birthday) },
  }),
  longView: (birthday, facts, { school }) => ({
    case: 'longBirthdayCard',
    value: { ...facts, ...birthdayFields(school, birthday) },
  }),
});

export function placeBirthdayCard(school: School, day: Date, people: readonly Person[]): void {
  // A day without birthdays gets no card.
  if (!people.length) return;
  // The hash follows from the day, as in "birthdays-2024-03-01", so the card of a given day has a
  // predictable hash.
  const contextHash = `birthdays-${format(day, 'yyyy-MM-dd')}`;
  const data = { day, personHashes: people.map(({ hash }) => hash) };
  const content = save(school, birthdayKind, { hash: '' }, data, `${contextHash}-content`);
  place(school, content, { type: 'sorla' }, { contextHash, publishAt: startOfDay(day) });
}

/** In common years, people born on 29 February celebrate on 1 March. */
const celebratesOn = (day: Date, { birthdate, isArchived, role }: Person) =>
  !!birthdate &&
  !isArchived &&
  !['KIOSK', 'PARENT'].includes(role) &&
  isSameDay(new Date(day.getFullYear(), birthdate.getMonth(), birthdate.getDate()), day);

/** Posts a card on this day and on every later day with a birthday. */
export function postBirthdaysFrom(school: School, firstDay: Date): void {
  const day = startOfDay(firstDay);
  // At midnight exactly, day equals now and the card is posted. Called on 5 May at 09:00 with 3
  // May, this posts for 3, 4 and 5 May and then waits for 6 May at 00:00.
  if (day > clock.now()) {
    runLater(school, day, () => postBirthdaysFrom(school, day));
    return;
  }
  // People are read when the day is handled, so somebody who joined while the chain was waiting is
  // included.
  const people = [...school.people.values()].filter(person => celebratesOn(day, person));
  placeBirthdayCard(school, day, people);
  postBirthdaysFrom(school, addDays(day, 1));
}
