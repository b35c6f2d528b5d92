import type { Finder, Search } from './search.ts';

type Entry = Readonly<Record<string, unknown> & { $typeName?: string }>;
type ReadingCall = (request: object) => Promise<object>;

const isMessage = (value: unknown): value is Entry =>
  value instanceof Object && '$typeName' in value;
const idOf = (record: Entry) => record['id'] ?? record['listId'] ?? record['hash'];
const nameOf = (record: Entry) => record['name'] ?? record['title'] ?? record['listName'];

/** The messages in the answer of a call that reads a list. */
const recordsOf = (answer: object): readonly Entry[] =>
  Object.values(answer).find((value): value is Entry[] => Array.isArray(value)) ?? [];

/**
 * Repeats the screen's last reading of a list. The new record with the name that was sent is the
 * one that was saved.
 */
export async function findNewRecord<T extends object = Entry>(
  list: string,
  request: object,
  { client, lastRead }: Pick<Search, 'client' | 'lastRead'>,
): Promise<T | undefined> {
  const before = lastRead(list);
  const sent = Object.values(request).find(isMessage) ?? (request as Entry);
  const isUpdate = !!idOf(sent);
  if (!before || isUpdate) return undefined;
  const now = await (client as unknown as Record<string, ReadingCall>)[list]!(before.request);
  const known = new Set(recordsOf(before.answer).map(idOf));
  const isSaved = (one: Entry) => !known.has(idOf(one)) && nameOf(one) === nameOf(sent);
  return recordsOf(now).find(isSaved) as T | undefined;
}

/** For calls that return the record as it appears in the list. */
export const newRecordIn =
  (list: string): Finder =>
  async (request, search) => {
    const saved = await findNewRecord(list, request, search);
    const { output } = search.method;
    if (!saved || saved.$typeName === output.typeName) return saved;
    const field = output.fields.find(({ message }) => message?.typeName === saved.$typeName);
    return field && { [field.localName]: saved };
  };
