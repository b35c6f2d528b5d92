import type { ValueOf } from '#domain/type/value-of.ts';
import { QrCodeMessages } from './qr-code-messages.ts';

export const QrCodeType = {
  CHECKIN_REASON: 'CHECKIN_REASON',
  ID: 'ID',
  FLEX_TIME_ACTIVITY: 'FLEX_TIME_ACTIVITY',
  WEBSITE_URL: 'WEBSITE_URL',
} as const;
export type QrCodeType = ValueOf<typeof QrCodeType>;

/**
 * The only field in the `data` of each type. Printed codes stay on walls for years, so never change
 * these.
 */
const DATA_MEMBERS = {
  CHECKIN_REASON: 'reasonId',
  ID: 'id',
  FLEX_TIME_ACTIVITY: 'id',
  WEBSITE_URL: 'url',
} as const satisfies Record<QrCodeType, string>;

export const writePayload = (type: QrCodeType, value: string | number): string =>
  JSON.stringify({ type, data: { [DATA_MEMBERS[type]]: value } });

/**
 * The functions below throw an error whose message can be shown if the text isn't a code of their
 * type.
 */
export const readCheckinReasonQrCode = (text: string) => ({
  reasonId: Number(readPayload(text, QrCodeType.CHECKIN_REASON)),
});

export const readIdQrCode = (text: string) => ({ id: readPayload(text, QrCodeType.ID) });

export const readFlexTimeActivityQrCode = (text: string) => ({
  id: readPayload(text, QrCodeType.FLEX_TIME_ACTIVITY, QrCodeMessages.NOT_A_FLEX_TIME_ACTIVITY),
});

/**
 * Returns the ID number in a scanned or typed text. The text is the QR code of an ID card or the
 * number itself. Returns undefined for other JSON.
 */
export function readScannedId(text: string): string | undefined {
  const code = text.trim();
  const payload = code.startsWith('{') ? parse(code) : undefined;
  if (!payload) return code;
  return payload.type === QrCodeType.ID ? valueOf(payload, QrCodeType.ID) : undefined;
}

interface Payload {
  readonly type?: unknown;
  readonly data?: Readonly<Record<string, unknown>> | null;
}

function readPayload(
  text: string,
  type: QrCodeType,
  wrongType: string = QrCodeMessages.UNREADABLE,
): string {
  const payload = parse(text);
  if (payload?.type && payload.type !== type) throw new Error(wrongType);
  const value = payload?.type ? valueOf(payload, type) : undefined;
  if (!value) throw new Error(QrCodeMessages.UNREADABLE);
  return value;
}

function valueOf({ data }: Payload, type: QrCodeType): string | undefined {
  const value = data?.[DATA_MEMBERS[type]];
  return value && (typeof value === 'string' || typeof value === 'number')
    ? String(value)
    : undefined;
}

function parse(text: string): Payload | null | undefined {
  try {
    return JSON.parse(text) as Payload | null;
  } catch {
    return undefined;
  }
}
