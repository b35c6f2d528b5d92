interface Holder {
  readonly studentId?: string;
  readonly isArchived?: boolean;
}

/** Spreadsheets remove the zeros at the start of a number. */
export const withoutZeros = (studentId: string): string => studentId.trim().replace(/^0+(?=.)/, '');

/**
 * Returns a function that finds people by an ID number from a file. If nobody has exactly this
 * number, not even an archived person, the zeros at its start don't count. Then it may return
 * several people. Numbers that somebody has typed or scanned are compared exactly instead.
 */
export function idNumberFinder<T extends Holder>(people: Iterable<T>) {
  const exact = new Map<string, T[]>();
  const similar = new Map<string, T[]>();
  for (const person of people) {
    const { studentId } = person;
    if (!studentId) continue;
    add(exact, studentId, person);
    add(similar, withoutZeros(studentId), person);
  }
  return (studentId: string): readonly T[] => {
    const found = exact.get(studentId.trim()) ?? similar.get(withoutZeros(studentId)) ?? [];
    return found.filter(({ isArchived }) => !isArchived);
  };
}

function add<T>(index: Map<string, T[]>, key: string, person: T): void {
  const holders = index.get(key);
  if (holders) holders.push(person);
  else index.set(key, [person]);
}
