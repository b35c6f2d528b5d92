import { type DescMessage, type UnknownField, create, mergeFromBinary } from '@bufbuild/protobuf';
import { BinaryWriter } from '@bufbuild/protobuf/wire';
import { EmptySchema } from '@bufbuild/protobuf/wkt';
import { Code, ConnectError, type Interceptor } from '@connectrpc/connect';
import { eachInSteps } from '#domain/steps';

/** Has no fields, so that an answer read as this keeps each of its fields as bytes. */
export const UNDECODED = EmptySchema;

/** Decodes an `UNDECODED` answer in steps. */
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
    await eachInSteps(response.message.$unknown ?? [], merge, request.signal);
    return { ...response, message };
  };
}
