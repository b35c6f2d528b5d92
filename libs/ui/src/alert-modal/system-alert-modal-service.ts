import type { DialogRef } from '@angular/cdk/dialog';
import { Injector, Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import {
  SystemAlertCloseEventType,
  type SystemAlertModalData,
  type SystemAlertModalResult,
} from './system-alert-modal-data.ts';

/** Shows a message that needs the user's eyes or a decision. Its code is loaded with the first one. */
@Service()
export class SystemAlertModalService {
  private readonly injector = inject(Injector);

  /** `closed` tells which button was pressed, or nothing when the modal was left without an answer. */
  async open(data: SystemAlertModalData): Promise<DialogRef<SystemAlertModalResult>> {
    const [host, { SystemAlertModalComponent }] = await this.preload();
    const modal = host.openDialog<SystemAlertModalResult>(SystemAlertModalComponent, {
      data,
      disableClose: data.disableClose ?? false,
      role: 'alertdialog',
      // A question belongs to its page; news is still to be read on the next.
      closeOnNavigation: !!data.confirmActionBtn,
    });
    if (data.closeTimeout) setTimeout(() => modal.close(), data.closeTimeout);
    return modal;
  }

  /** Asks, and answers whether the user has confirmed. Leaving the question is a no. */
  async confirm(question: SystemAlertModalData & { confirmActionBtn: string }): Promise<boolean> {
    const { closed } = await this.open(question);
    const answer = await firstValueFrom(closed, { defaultValue: undefined });
    return answer?.type === SystemAlertCloseEventType.CONFIRM;
  }

  /** Loads the modal's code ahead, for screens that must be able to ask without a connection. */
  preload() {
    return Promise.all([this.loadHost(), import('./system-alert-modal-component.ts')]);
  }

  /** Closes every dialog, not only these. */
  async closeAll(): Promise<void> {
    (await this.loadHost()).closeAll();
  }

  private async loadHost() {
    const { OverlayHost } = await import('../layer/overlay-host.ts');
    return this.injector.get(OverlayHost);
  }
}
