import { type DescMessage, create, mergeFromBinary } from '@bufbuild/protobuf';
import { BinaryReader } from '@bufbuild/protobuf/wire';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { eachInSteps } from '#domain/steps/each-in-steps.ts';

/** In bytes. */
const PIECE = 16_384;

/** Puts the message of an answer into its place, decoded in steps. */
export function decodeInSteps(schema: DescMessage, bytes: () => Uint8Array): Interceptor {
  return next => async request => {
    const response = await next(request);
    if (response.stream) return response;
    const message = create(schema);
    try {
      // Merging piece by piece equals decoding the whole.
      const merge = (piece: Uint8Array) => void mergeFromBinary(schema, message, piece);
      await eachInSteps(inPieces(bytes()), merge, request.signal);
    } catch (error) {
      request.signal.throwIfAborted();
      throw new ConnectError(`Undecodable answer: ${String(error)}`, Code.Internal);
    }
    return { ...response, message };
  };
}

/** Cuts a message between its fields. */
function* inPieces(message: Uint8Array): Generator<Uint8Array> {
  const reader = new BinaryReader(message);
  let start = 0;
  while (reader.pos < reader.len) {
    const [field, wireType] = reader.tag();
    reader.skip(wireType, field);
    if (reader.pos < reader.len && reader.pos - start < PIECE) continue;
    yield message.subarray(start, reader.pos);
    start = reader.pos;
  }
}
