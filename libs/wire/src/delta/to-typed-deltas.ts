import {
  type DescField,
  type DescMessage,
  type MessageInitShape,
  type MessageShape,
  create,
} from '@bufbuild/protobuf';
import { toDate, toDateTime } from '#domain/date/proto-date-converters.ts';

type Value = string | number | boolean | Date | null;

/**
 * Like `toDeltas`, for change sets with floats, unsigned numbers or times, whose types the schema
 * contains. Null clears a field, and undefined leaves it unchanged.
 */
export function toTypedDeltas<Schema extends DescMessage>(
  schema: Schema,
  changes: Readonly<Record<string, Value | undefined>>,
): MessageShape<Schema> {
  const deltas = Object.entries(changes).flatMap(([name, value]) => {
    const field = schema.field[name]?.message?.fields[0];
    if (!field) throw new Error(`${schema.name} has no delta "${name}"`);
    if (value === undefined) return [];
    return [[name, value === null ? {} : { [field.localName]: toWire(field, value) }] as const];
  });
  return create(schema, Object.fromEntries(deltas) as MessageInitShape<Schema>);
}

function toWire({ message }: DescField, value: NonNullable<Value>) {
  if (!(value instanceof Date)) return value;
  return message?.name === 'DateTime' ? toDateTime(value) : toDate(value);
}
