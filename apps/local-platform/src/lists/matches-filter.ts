/*
 * Turns the filter of a list request into a single check for items. Each key becomes one
 * condition, made from an operator, a rule of the list's source or a plain comparison with the
 * field at that path, and an item must meet them all. Sorting uses the same functions for reading
 * and converting fields, so both treat values alike.
 */
import { fromDateTime } from '#domain/date/proto-date-converters.ts';
import type { DateTime } from '#generated/common';
import type { StreamFilter, StreamFilterOp, StreamFilterOp_Value } from '#generated/list_stream';
import { clock } from '../clock.ts';
import type { Person } from '../school.ts';

type PlainValue = string | number | boolean;

export type FieldRule<Item> = (item: Item, wanted: PlainValue, caller: Person) => boolean;

/**
 * Returns a function that checks whether an item meets the conditions for all keys of the filter.
 */
export function matchesFilter<Item>(
  filter: StreamFilter | undefined,
  caller: Person,
  rules: Readonly<Record<string, FieldRule<Item>>> = {},
): (item: Item) => boolean {
  const conditions = Object.entries(filter?.keyValues ?? {}).map(([key, { values }]) => {
    const { case: kind, value: wanted } = values;
    if (kind === undefined) return () => true;
    // Operators come before the rules, so a rule for the same key isn't consulted.
    if (kind === 'op') return (item: Item) => compare(readField(item, key), wanted);
    const rule = rules[key];
    if (rule) return (item: Item) => rule(item, wanted, caller);
    return (item: Item) => isWanted(readField(item, key), wanted);
  });
  // Without a filter there are no conditions, and every item passes.
  return item => conditions.every(condition => condition(item));
}

/** Reads a nested field by its path, such as "templateData.startTimestamp". */
export function readField(item: unknown, path: string): unknown {
  // A missing step yields undefined instead of throwing.
  return path
    .split('.')
    .reduce((value, name) => (value as Record<string, unknown> | undefined)?.[name], item);
}

/** `wanted` may contain several texts separated by commas. An empty text accepts everything. */
function isWanted(field: unknown, wanted: PlainValue): boolean {
  if (typeof wanted === 'boolean') return Boolean(field) === wanted;
  // A missing field counts as 0, just as it counts as false above.
  if (typeof wanted === 'number') return Number(field ?? 0) === wanted;
  // A field with several values matches if one of them is wanted.
  const fields = [field].flat().map(String);
  return !wanted || wanted.split(',').some(text => fields.includes(text));
}

const relations = {
  lt: (a: Comparable, b: Comparable) => a < b,
  lte: (a: Comparable, b: Comparable) => a <= b,
  gt: (a: Comparable, b: Comparable) => a > b,
  gte: (a: Comparable, b: Comparable) => a >= b,
};

type Comparable = PlainValue | bigint;

function compare(field: unknown, { op }: StreamFilterOp): boolean {
  if (op.case === undefined) return true;
  if (op.case === 'includes') {
    // Nothing is converted here: the number 40 doesn't match the bigint 40n, although the
    // relations below can compare the two.
    const fields = [field].flat();
    return op.value.value.some(value => fields.includes(operand(value)));
  }
  const actual = comparable(field);
  if (op.case === 'withinInclusiveValue') {
    // Either bound may be missing, which leaves that side open.
    const { startValue, endValue } = op.value;
    return (
      (!startValue || actual >= operand(startValue)) && (!endValue || actual <= operand(endValue))
    );
  }
  // The names of the other comparisons are combinations of the same three words.
  const [, orFalsy, relation, now] = /^(falsyOr)?(lte?|gte?)(Now)?/i.exec(op.case)!;
  // For example, "falsyOrGteNow" gives "falsyOr", "Gte" and "Now", while "ltValue" gives just
  // "lt".
  const holds = relations[relation!.toLowerCase() as keyof typeof relations];
  const other = now || !('value' in op.value) ? clock.now().getTime() : operand(op.value.value);
  // Tests the field itself, so a missing one passes whatever the relation says about its
  // substitute 0.
  return (!!orFalsy && !field) || holds(actual, other);
}

/** Converts a value for comparisons. A date with a time becomes a timestamp. */
export function comparable(field: unknown): Comparable {
  const isDateTime = typeof field === 'object' && field !== null && 'seconds' in field;
  return isDateTime ? fromDateTime(field as DateTime).getTime() : ((field ?? 0) as Comparable);
}

/**
 * Takes the first value that is set. False, 0 and an empty text count as set.
 */
function operand(value: StreamFilterOp_Value | undefined): Comparable {
  return (
    value?.stringValue ??
    value?.boolValue ??
    value?.uint64Value ??
    value?.doubleValue ??
    value?.floatValue ??
    value?.int32Value ??
    value?.uint32Value ??
    0
  );
}
