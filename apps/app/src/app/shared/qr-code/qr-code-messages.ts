export const QrCodeMessages = {
  UNREADABLE: 'Failed to read QR string',
  NOT_A_FLEX_TIME_ACTIVITY: 'QR code is not a Flex Time Activity QR code',
  VIEWER_TITLE: 'Print QR Code',
  PRINT: 'Print',
  NO_IMAGE: 'The QR code could not be created',
  IMAGE: 'QR code',
} as const;
