/*
 * Shows an ID number as a barcode, which the directive draws into an SVG, or as a QR code, which a
 * service delivers as an image address. The format chooses the branch. With a format that is
 * neither, nothing is rendered, not even the number as text.
 */
import { Component, computed, inject, input, resource } from '@angular/core';
import { QrCodeService } from '#app/shared/qr-code/qr-code-service.ts';
import { IdBarcodeType } from '../view-id-settings.ts';
import { ViewIdBarcodeDirective } from './view-id-barcode-directive.ts';
import { ViewIdMessages } from './view-id-messages.ts';

/** The ID number as a code for scanners. It is always black on white. */
@Component({
  selector: 'sl-view-id-code',
  imports: [ViewIdBarcodeDirective],
  template: `
    @if (isBarcode() || isQrCode()) {
      <div>
        @if (isBarcode()) {
          <svg
            slViewIdBarcode
            role="img"
            preserveAspectRatio="none"
            [attr.aria-label]="messages.BARCODE"
            [studentId]="idNumber()"
            [barcodeFormat]="format()"
          ></svg>
        } @else if (qrCode.value(); as url) {
          <img [alt]="messages.QR_CODE" [src]="url" />
        }
        @if (!hideIdNumber()) {
          <span>{{ idNumber() }}</span>
        }
      </div>
    }
  `,
  styles: `
    div {
      display: grid;
      justify-items: center;
      gap: 0.375em;
      margin: 0 1em 1em;
      padding: 0.75em 0.25em 0.625em;
      border-radius: 1em;
      background: #fff;
      color: #14263b;
    }
    svg {
      width: 100%;
      height: 4.5em;
    }
    img {
      width: 9.375em;
      height: 9.375em;
      margin-block: -0.5em;
    }
    span {
      font-weight: 600;
      letter-spacing: 0.3em;
      text-indent: 0.3em;
      overflow-wrap: anywhere;
    }
  `,
})
export class ViewIdCodeComponent {
  private readonly qrCodes = inject(QrCodeService);

  readonly idNumber = input.required<string>();
  readonly format = input.required<string>();
  /**
   * Affects only the text below the code. The code itself is made from the number in either case.
   */
  readonly hideIdNumber = input(false);

  protected readonly messages = ViewIdMessages;
  /**
   * The format arrives as a plain string, so it is compared with each linear format instead of
   * being taken for a member of the enum.
   */
  protected readonly isBarcode = computed(() =>
    [IdBarcodeType.BAR_128, IdBarcodeType.BAR_39].some(type => type === this.format()),
  );
  protected readonly isQrCode = computed(() => this.format() === IdBarcodeType.QR);
  /**
   * While it loads, the template has no address and shows only the number, unless that is hidden.
   */
  protected readonly qrCode = resource({
    // Undefined params keep the resource idle, so no QR code is requested for a barcode. A new
    // number, or a change to the QR format, starts the loader.
    params: () => (this.isQrCode() ? this.idNumber() : undefined),
    loader: ({ params }) => this.qrCodes.createIdQrCode(params),
  });
}
