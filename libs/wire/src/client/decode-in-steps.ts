import { type DescMessage, create, mergeFromBinary } from '@bufbuild/protobuf';
import { BinaryReader } from '@bufbuild/protobuf/wire';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { eachInSteps } from '#domain/steps/each-in-steps.ts';

/** In bytes. */
const PIECE = 16_384;

/** Decodes the message of an answer in steps, and puts it in the place of the empty one. */
export function decodeInSteps(schema: DescMessage, bytes: () => Uint8Array): Interceptor {
  return next => async request => {
    const response = await next(request);
    if (response.stream) return response;
    const message = create(schema);
    try {
      // Merging the pieces one by one gives the same result as decoding the whole message.
      const merge = (piece: Uint8Array) => void mergeFromBinary(schema, message, piece);
      await eachInSteps(inPieces(bytes()), merge, request.signal);
    } catch (error) {
      request.signal.throwIfAborted();
      throw new ConnectError(`Undecodable answer: ${String(error)}`, Code.Internal);
    }
    return { ...response, message };
  };
}

/** Splits an encoded message between its fields. */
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
