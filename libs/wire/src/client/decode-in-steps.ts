import { type DescMessage, type UnknownField, create, mergeFromBinary } from '@bufbuild/protobuf';
import { BinaryWriter } from '@bufbuild/protobuf/wire';
import { EmptySchema } from '@bufbuild/protobuf/wkt';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';

/** Has no fields, so that an answer read as this keeps each of its fields as bytes. */
export const UNDECODED = EmptySchema;

/** In milliseconds. */
const STEP = 12;

/**
 * Decodes an `UNDECODED` answer. A school's thousands of people take a slow machine most of a second, so the
 * page gets its turn in between.
 */
export function decodeInSteps(schema: DescMessage): Interceptor {
  return next => async request => {
    const response = await next(request);
    if (response.stream) return response;
    const message = create(schema);
    // Merging field by field equals decoding the whole.
    const merge = ({ no, wireType, data }: UnknownField) => {
      try {
        mergeFromBinary(schema, message, new BinaryWriter().tag(no, wireType).raw(data).finish());
      } catch (error) {
        throw new ConnectError(`Undecodable answer: ${String(error)}`, Code.Internal);
      }
    };
    let start = performance.now();
    for (const field of response.message.$unknown ?? []) {
      merge(field);
      if (performance.now() - start < STEP) continue;
      await nextTask();
      request.signal.throwIfAborted();
      start = performance.now();
    }
    return { ...response, message };
  };
}

/** Not a timer, which browsers hold back in hidden tabs. */
function nextTask(): Promise<void> {
  return new Promise(resolve => {
    const { port1, port2 } = new MessageChannel();
    port1.onmessage = () => {
      port1.close();
      resolve();
    };
    port2.postMessage(undefined);
  });
}
