import { type DescMessage, type MessageShape, fromBinary } from '@bufbuild/protobuf';
import { base64Decode } from '@bufbuild/protobuf/wire';
import { type OperatorFunction, mergeMap } from 'rxjs';
import type { PushMessage } from './firebase-messaging.ts';

/**
 * Decodes the base64 message under one data key of each push. A push without the key is skipped. So is
 * one that cannot be decoded, which must not end the stream.
 */
export function decodePushData<Schema extends DescMessage>(
  key: 'notificationMessageB64' | 'newDm' | 'notification',
  schema: Schema,
  onError: (error: unknown) => void,
): OperatorFunction<PushMessage, MessageShape<Schema>> {
  return mergeMap(({ data }: Partial<PushMessage>) => {
    const text = data?.[key];
    try {
      return text === undefined ? [] : [fromBinary(schema, base64Decode(text))];
    } catch (error) {
      onError(error);
      return [];
    }
  });
}
