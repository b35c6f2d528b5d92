/** The fields of a message, without what the wire needs beside them. */
export type PlainMessage<T> = Omit<T, '$typeName' | '$unknown'>;

export function plainMessage<T extends { readonly $typeName: string; $unknown?: unknown }>(
  message: T,
): PlainMessage<T> {
  const { $typeName, $unknown, ...fields } = message;
  return fields;
}
