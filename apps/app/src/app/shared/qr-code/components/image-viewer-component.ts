import { Component, inject } from '@angular/core';
import { SystemAlertComponent } from '#ui/alert/system-alert-component.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { MODAL_OVERLAY_DATA } from '#ui/overlay/modal-overlay-config.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { printElement } from '#ui/print/print-element.ts';
import { QrCodeMessages } from '../qr-code-messages.ts';

export interface ImageViewerData {
  readonly imageUrl: string | undefined;
  /** Defaults to "Print QR Code". */
  readonly title?: string;
  /** Printed with the code to explain its purpose. */
  readonly caption?: string;
}

/** Shows a QR code for printing. Open it with `ModalOverlayService`. */
@Component({
  selector: 'sl-image-viewer',
  imports: [SlBtnComponent, SlOverlayPrimaryComponent, SystemAlertComponent],
  template: `
    <sl-overlay-primary size="auto" [overlayTitle]="data.title ?? messages.VIEWER_TITLE">
      <figure #sheet>
        @if (data.imageUrl; as url) {
          <img [src]="url" [alt]="messages.IMAGE" />
        } @else {
          <sl-system-alert type="error" [message]="messages.NO_IMAGE" />
        }
        @if (data.caption; as caption) {
          <figcaption class="header-md">{{ caption }}</figcaption>
        }
      </figure>
      <ng-template #overlayFooter>
        <sl-btn icon="sl-print" [disabled]="!data.imageUrl" (pressed)="print(sheet)">
          {{ messages.PRINT }}
        </sl-btn>
      </ng-template>
    </sl-overlay-primary>
  `,
  styles: `
    :host {
      display: contents;
    }
    figure {
      display: grid;
      justify-items: center;
      gap: 1rem;
      margin: 0;
      text-align: center;
      overflow-wrap: anywhere;
    }
    img {
      width: min(100%, 22rem);
      aspect-ratio: 1;
      border-radius: var(--sl-radius-medium);
    }
    sl-btn {
      margin-left: auto;
    }
    @media print {
      img {
        width: min(100%, 15cm);
      }
    }
  `,
})
export class ImageViewerComponent {
  protected readonly data = inject(MODAL_OVERLAY_DATA) as ImageViewerData;
  protected readonly messages = QrCodeMessages;
  protected readonly print = printElement;
}
