import { type MessageInitShape, create } from '@bufbuild/protobuf';
import {
  type StreamFilter,
  type StreamFilterOpSchema,
  StreamFilterSchema,
  type StreamFilterTypeSchema,
} from '#generated/list_stream';

type Comparison = MessageInitShape<typeof StreamFilterOpSchema>;
type FilterType = MessageInitShape<typeof StreamFilterTypeSchema>;

/** For each field, the value that a list's items must have, or a comparison with it. */
export type FilterObject = Readonly<
  Record<string, string | number | boolean | Comparison | undefined>
>;

/** Fields without a value are left out. */
export function toStreamFilter(filter: FilterObject = {}): StreamFilter {
  const keyValues: Record<string, FilterType> = {};
  for (const [key, value] of Object.entries(filter)) {
    if (value !== undefined) keyValues[key] = { values: toFilterValue(value) };
  }
  return create(StreamFilterSchema, { keyValues });
}

function toFilterValue(
  value: string | number | boolean | Comparison,
): NonNullable<FilterType['values']> {
  if (typeof value === 'string') return { case: 'stringValue', value };
  if (typeof value === 'number') return { case: 'doubleValue', value };
  if (typeof value === 'boolean') return { case: 'boolValue', value };
  return { case: 'op', value };
}
