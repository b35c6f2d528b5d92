import { type DescMessage, type MessageInitShape, create, toBinary } from '@bufbuild/protobuf';
import { eachInSteps } from '#domain/steps/each-in-steps.ts';
import { inParts } from '#domain/steps/in-parts.ts';
import { HEAD_LENGTH, writeHead } from './envelope.ts';

/** Encodes a request as the body of its call. Lists of messages are encoded in steps. */
export async function encodeInSteps(
  schema: DescMessage,
  request: MessageInitShape<DescMessage>,
  signal?: AbortSignal,
): Promise<Uint8Array<ArrayBuffer>> {
  const rest = { ...request } as Record<string, unknown>;
  const pieces: Uint8Array[] = [];
  const encode = (fields: Record<string, unknown>) =>
    pieces.push(toBinary(schema, create(schema, fields)));
  for (const field of schema.fields) {
    if (field.fieldKind !== 'list' || field.listKind !== 'message') continue;
    const { localName } = field;
    const items = (rest[localName] ?? []) as readonly unknown[];
    await eachInSteps(inParts(items), part => encode({ [localName]: part }), signal);
    rest[localName] = [];
  }
  encode(rest);

  // The pieces together are the encoded message. They are joined only once, since each copy of
  // thousands of people takes time.
  const body = new Uint8Array(pieces.reduce((sum, { length }) => sum + length, HEAD_LENGTH));
  let end = HEAD_LENGTH;
  await eachInSteps(
    pieces,
    piece => {
      body.set(piece, end);
      end += piece.length;
    },
    signal,
  );
  writeHead(body);
  return body;
}
