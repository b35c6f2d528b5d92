import type { PersonListEntry } from '#generated/person';
import type { PlainMessage } from '#domain/type/plain-message.ts';

/** A person as tables and the people selector list them. */
export type PersonRow = PlainMessage<PersonListEntry>;
