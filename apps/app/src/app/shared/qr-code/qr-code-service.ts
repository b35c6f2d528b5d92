import { Service, inject } from '@angular/core';
import { FailureService } from '#ui/failure/failure-service.ts';
import { QrCodeType, writePayload } from './qr-code-payload.ts';

/** Draws QR codes as data URLs. Resolves to undefined for an empty value or on failure, and never rejects. */
@Service()
export class QrCodeService {
  private readonly failures = inject(FailureService);

  createCheckinReasonQrCode(reasonId: number | undefined): Promise<string | undefined> {
    return this.create(QrCodeType.CHECKIN_REASON, reasonId);
  }

  createIdQrCode(id: string | undefined): Promise<string | undefined> {
    return this.create(QrCodeType.ID, id);
  }

  createFlexTimeActivityQrCode(id: string | undefined): Promise<string | undefined> {
    return this.create(QrCodeType.FLEX_TIME_ACTIVITY, id);
  }

  createWebsiteUrlQrCode(url: string | undefined): Promise<string | undefined> {
    return this.create(QrCodeType.WEBSITE_URL, url);
  }

  private async create(
    type: QrCodeType,
    value: string | number | undefined,
  ): Promise<string | undefined> {
    if (!value) return undefined;
    try {
      const { renderSVG } = await import('uqr');
      const svg = renderSVG(writePayload(type, value), { ecc: 'M', border: 4 });
      // Without this attribute, browsers draw thin lines between the squares.
      const crisp = svg.replace('<svg ', '<svg shape-rendering="crispEdges" ');
      return `data:image/svg+xml,${encodeURIComponent(crisp)}`;
    } catch (error) {
      this.failures.report(error);
      return undefined;
    }
  }
}
