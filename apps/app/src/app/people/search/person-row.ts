import type { PersonListEntry } from '#generated/person';
import { type PlainMessage, plainMessage } from '#domain/type';

/** A person as tables and the people selector list them. */
export type PersonRow = PlainMessage<PersonListEntry>;

export const toPersonRow = (entry: PersonListEntry): PersonRow => plainMessage(entry);
