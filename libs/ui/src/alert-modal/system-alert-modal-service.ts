import type { DialogRef } from '@angular/cdk/dialog';
import { Injector, Service, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import {
  SystemAlertCloseEventType,
  type SystemAlertModalData,
  type SystemAlertModalResult,
} from './system-alert-modal-data.ts';

type Question = SystemAlertModalData & { readonly confirmActionBtn: string };

/**
 * Shows a message that needs the user's attention or a decision. Its code loads with the first
 * message.
 */
@Service()
export class SystemAlertModalService {
  private readonly injector = inject(Injector);
  private code: ReturnType<SystemAlertModalService['load']> | undefined;

  /**
   * `closed` emits the button that was pressed, or undefined if the user closed the modal without
   * an answer.
   */
  async open(data: SystemAlertModalData): Promise<DialogRef<SystemAlertModalResult>> {
    const [host, { SystemAlertModalComponent }] = await this.preload();
    const modal = host.openDialog<SystemAlertModalResult>(SystemAlertModalComponent, {
      data,
      disableClose: data.disableClose ?? false,
      role: 'alertdialog',
      isUnasked: !!data.isUnasked,
      // A question closes with its page, unless it appeared by itself. Other messages stay, so that
      // they can be read on the next one.
      closeOnNavigation: !!data.confirmActionBtn && !data.isUnasked,
    });
    if (data.closeTimeout) setTimeout(() => modal.close(), data.closeTimeout);
    void data.closeWhen?.then(() => modal.close());
    return modal;
  }

  /**
   * Asks a question and resolves to whether the user has confirmed it. Closing the question means
   * no.
   */
  async confirm(question: Question): Promise<boolean> {
    return !!(await this.choose(question));
  }

  /**
   * Asks a question whose second button does something, too. Resolves to whether the first one was
   * pressed, and to undefined if the user closed the question without an answer.
   */
  async choose(question: Question): Promise<boolean | undefined> {
    const { closed } = await this.open(question);
    const answer = await firstValueFrom(closed, { defaultValue: undefined });
    if (answer?.type === SystemAlertCloseEventType.CONFIRM) return true;
    return answer?.type === SystemAlertCloseEventType.CLOSE ? false : undefined;
  }

  /**
   * Loads the modal's code in advance, for screens that must be able to ask without a connection. All
   * modals share one promise, so that they open in the order in which they were requested.
   */
  preload() {
    this.code ??= this.load().catch((reason: unknown) => {
      this.code = undefined;
      throw reason;
    });
    return this.code;
  }

  /** Closes every dialog of the application, not only those of this service. */
  async closeAll(): Promise<void> {
    (await this.loadHost()).closeAll();
  }

  private load() {
    return Promise.all([this.loadHost(), import('./system-alert-modal-component.ts')]);
  }

  private async loadHost() {
    const { OverlayHost } = await import('../layer/overlay-host.ts');
    return this.injector.get(OverlayHost);
  }
}
