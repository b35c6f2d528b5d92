/*
 * Hands out event tickets, looks them up and exports them as a table. A ticket has no store of its
 * own: it is part of a person's attendance in the event's people map, together with the guests it
 * covers. Each call first resolves the event through the check for managers, then reads or changes
 * that map. Uploaded rows pass through a finder that turns them into a person or an error message
 * before a ticket is given.
 */
import { toDateTime } from '#domain/date/proto-date-converters.ts';
import { idNumberFinder } from '#domain/student-id/id-number-finder.ts';
import type { EventTicket } from '#generated/event';
import { Event } from '#generated/services/event';
import { exportFile } from '../lists/export-file.ts';
import { displayNameOf } from '../people/person-view.ts';
import { visiblePeople } from '../people/visible-people.ts';
import { platformService } from '../platform-service.ts';
import type { Person, School } from '../school.ts';
import type { Attendance, Guest } from './attendance.ts';
import type { EventData } from './event-data.ts';
import { eventPersonView, peopleOf } from './event-person-view.ts';
import { requireManagedEvent } from './event-rights.ts';

/**
 * Being signed in is only the outer condition. Each handler has to call requireManagedEvent
 * itself, or anybody signed in could use it.
 */
const access = {
  addEventTickets: 'signed in',
  getEventTickets: 'signed in',
  getEventTicketsByStudentId: 'signed in',
  exportTickets: 'signed in',
} as const;

/**
 * A ticket without guests is still an object and therefore counts.
 */
const hasTicket = ({ ticket }: Attendance) => !!ticket;
const wireTime = (time: Date | undefined) => time && toDateTime(time);

/**
 * Returns a function that finds people by their hash, by an ID number from a file or by their e-mail
 * address. It returns a message if there is nobody.
 */
function holderFinder(school: School, caller: Person) {
  const people = visiblePeople(school, caller).filter(({ isArchived }) => !isArchived);
  // Numbers are matched against everybody in the school, while the maps hold only visible people
  // who aren't archived. A number of somebody outside the maps is reported as belonging to nobody.
  const findByNumber = idNumberFinder(school.people.values());
  const byEmail = new Map(people.map(one => [one.email.toLowerCase(), one]));
  const byHash = new Map(people.map(one => [one.hash, one]));
  return ({ personHash, studentNumber, email }: EventTicket): Person | string => {
    const id = studentNumber.trim();
    const address = email.trim().toLowerCase();
    // A hash decides alone, and the other columns of the row are then ignored.
    if (personHash) return byHash.get(personHash) ?? 'There is no such person';
    if (!id && !address) return 'The row names nobody';
    const [found, another] = findByNumber(id);
    if (another) return `Several people match the ID "${id}"`;
    const holder = found && byHash.get(found.hash);
    const other = address ? byEmail.get(address) : undefined;
    if (id && !holder) return `Nobody has the ID "${id}"`;
    if (address && !other) return `Nobody has the e-mail address "${address}"`;
    // Both maps are built from the same list, so comparing the objects is enough to tell whether
    // the two columns mean one person.
    if (holder && other && holder !== other)
      return 'The ID and the e-mail address differ in person';
    // One of the two is set here: the row has an ID or an address, and whichever it has was
    // resolved above.
    return (holder ?? other)!;
  };
}

/** Gives a person a ticket. Guests who are already on it aren't added again. */
export function giveTicket(event: EventData, personHash: string, guestNames: string[]): void {
  // An existing attendance is kept, so a new ticket doesn't erase an answer or a check-in.
  const attendance = event.people.get(personHash) ?? {};
  const guests: Guest[] = [...(attendance.ticket?.guests ?? [])];
  const ids = [...event.people.values()].flatMap(one => one.ticket?.guests ?? []);
  // Guest IDs are unique within the whole event, not just on one ticket. If the highest ID is 7,
  // two new guests get 8 and 9. The 0 covers an event without guests, which then starts at 1.
  let lastId = Math.max(0, ...ids.map(({ id }) => id));
  // Names are trimmed, blank ones dropped and repeated ones merged. The comparison respects case,
  // so "Ann" and "ann" are two guests.
  for (const name of new Set(guestNames.map(one => one.trim()).filter(Boolean))) {
    if (!guests.some(guest => guest.name === name)) guests.push({ id: ++lastId, name });
  }
  event.people.set(personHash, { ...attendance, ticket: { guests } });
}

export const ticketCalls = platformService(Event, access, school => ({
  addEventTickets({ contextHash, ticket }, context) {
    const { actor, event } = requireManagedEvent(school, context, contextHash);
    const find = holderFinder(school, actor.person);
    // Rows take effect one by one, and a bad row doesn't undo or stop the others. A good row
    // returns an empty array, which flatMap drops, so only errors remain. With three rows and one
    // error, the message says "2 rows added".
    const errors = ticket.flatMap((row, index) => {
      const holder = find(row);
      if (typeof holder === 'string') return { errorMsg: holder, rowNumber: index + 1 };
      const names = row.guests.map(({ guestName }) => guestName);
      giveTicket(event, holder.hash, names);
      return [];
    });
    const count = ticket.length - errors.length;
    return { errors, successMsg: `${count} ${count === 1 ? 'row' : 'rows'} added` };
  },

  getEventTickets({ contextHash }, context) {
    const { actor, event } = requireManagedEvent(school, context, contextHash);
    return { person: peopleOf(actor, event, hasTicket).map(one => eventPersonView(actor, one)) };
  },

  getEventTicketsByStudentId({ contextHash, studentId, personHash }, context) {
    const { actor, event } = requireManagedEvent(school, context, contextHash);
    // Blank entries are removed because they would match everybody whose student ID is empty.
    const ids = new Set(studentId.map(id => id.trim()).filter(Boolean));
    const found = visiblePeople(school, actor.person).filter(
      one => !one.isArchived && (ids.has(one.studentId) || personHash.includes(one.hash)),
    );
    return {
      requiresTicket: event.info.hasTickets,
      singleCheckin: event.info.singleCheckIn,
      person: found.map(person => {
        // People without an attendance are returned too, just without times or a ticket. IDs that
        // match nobody are left out silently.
        const attendance = event.people.get(person.hash) ?? {};
        return {
          personHash: person.hash,
          displayName: displayNameOf(person),
          checkedIn: wireTime(attendance.checkedInAt),
          checkedOut: wireTime(attendance.checkedOutAt),
          ...(attendance.ticket && { ticket: toTicket(person, attendance.ticket.guests) }),
        };
      }),
    };
  },

  /** The uploaded lists have the same columns. */
  exportTickets({ contextHash }, context) {
    const { actor, event } = requireManagedEvent(school, context, contextHash);
    // The filter keeps only people with a ticket, which is what the assertion below relies on.
    const rows = peopleOf(actor, event, hasTicket).map(({ person, attendance }) => [
      displayNameOf(person),
      eventPersonView(actor, { person, attendance }).studentId,
      ...attendance.ticket!.guests.map(({ name }) => name),
    ]);
    const heads = ['Name', 'ID number', 'Guest 1'];
    // The widest row sets the number of columns. A ticket with three guests makes a row of five
    // cells, so the loop adds "Guest 2" and "Guest 3".
    const width = Math.max(heads.length, ...rows.map(({ length }) => length));
    for (let guest = 2; heads.length < width; guest++) heads.push(`Guest ${guest}`);
    return exportFile('tickets.csv', [heads, ...rows]);
  },
}));

const toTicket = ({ hash, firstName, lastName }: Person, guests: readonly Guest[]) => ({
  personHash: hash,
  firstName,
  lastName,
  guests: guests.map(({ id, name, checkedInAt, checkedOutAt }) => ({
    guestId: id,
    guestName: name,
    checkedIn: wireTime(checkedInAt),
    checkedOut: wireTime(checkedOutAt),
  })),
});
