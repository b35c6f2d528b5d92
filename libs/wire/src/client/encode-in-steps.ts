import {
  type DescMessage,
  type Message,
  type MessageInitShape,
  type UnknownField,
  create,
  fromBinary,
  toBinary,
} from '@bufbuild/protobuf';
import { BinaryWriter, WireType } from '@bufbuild/protobuf/wire';
import { EmptySchema } from '@bufbuild/protobuf/wkt';
import { eachInSteps } from '#domain/steps';

/** Has no fields of its own: what it sends are the bytes of another message's fields. */
export const ENCODED = EmptySchema;

/** Encodes a request, and its lists of messages in steps. */
export async function encodeInSteps(
  schema: DescMessage,
  request: MessageInitShape<DescMessage>,
  signal?: AbortSignal,
): Promise<Message> {
  const rest = { ...create(schema, request) } as Message & Record<string, unknown>;
  const encoded: UnknownField[] = [];
  for (const field of schema.fields) {
    if (field.fieldKind !== 'list' || field.listKind !== 'message') continue;
    const encode = (item: Message) => {
      const data = new BinaryWriter().bytes(toBinary(field.message, item)).finish();
      encoded.push({ no: field.number, wireType: WireType.LengthDelimited, data });
    };
    await eachInSteps(rest[field.localName] as Message[], encode, signal);
    rest[field.localName] = [];
  }
  const message = fromBinary(ENCODED, toBinary(schema, rest));
  message.$unknown = [...(message.$unknown ?? []), ...encoded];
  return message;
}
