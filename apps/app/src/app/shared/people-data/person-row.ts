import type { PersonListEntry } from '#generated/person';
import type { PlainMessage } from '#domain/type/plain-message.ts';

/** A person in tables and in the people selector. */
export type PersonRow = PlainMessage<PersonListEntry>;
