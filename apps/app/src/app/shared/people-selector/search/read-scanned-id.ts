/**
 * The ID in what was scanned: the text of a barcode, or the `id` in the QR code of an ID card. None where it
 * is a QR code of ours that holds something else.
 */
export function readScannedId(text: string): string | undefined {
  const code = text.trim();
  if (!code.startsWith('{')) return code;
  try {
    const { type, data } = JSON.parse(code) as { type?: string; data?: { id?: string | number } };
    return type === 'ID' && data?.id ? String(data.id) : undefined;
  } catch {
    return code;
  }
}
