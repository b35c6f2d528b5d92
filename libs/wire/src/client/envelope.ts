/** Each message in a body is preceded by its flags and its length in four bytes. */
export const HEAD_LENGTH = 5;

/** Writes the head for the only message in a body. The body has to leave room for it. */
export function writeHead(body: Uint8Array): void {
  new DataView(body.buffer).setUint32(1, body.length - HEAD_LENGTH);
}

/** Takes the first message out of a body, and leaves an empty one in its place. */
export function takeMessage(body: Uint8Array<ArrayBuffer>) {
  const end = body.length < HEAD_LENGTH ? 0 : HEAD_LENGTH + new DataView(body.buffer).getUint32(1);
  // Only a plain message has no flags. Connect refuses one that is cut off.
  if (!end || body[0] || end > body.length) return { message: new Uint8Array(), rest: body };
  const rest = new Uint8Array(HEAD_LENGTH + body.length - end);
  rest.set(body.subarray(end), HEAD_LENGTH);
  return { message: body.subarray(HEAD_LENGTH, end), rest };
}
