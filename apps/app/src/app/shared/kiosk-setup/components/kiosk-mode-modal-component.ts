/*
 * Fetches the PIN as soon as the modal is created and keeps it in `pin`, which both actions of the
 * modal share. Entering kiosk mode sends it together with the email of the signed-in person, and
 * generating replaces it. Each action asks for confirmation first and then runs through `calls`,
 * while the first fetch has a runner of its own.
 */
import { Component, inject, signal } from '@angular/core';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { RootService } from '#app/core/loading/root-service.ts';
import { AuthInfoService } from '#app/session/auth-info-service.ts';
import { SystemAlertModalService } from '#ui/alert-modal/system-alert-modal-service.ts';
import { SystemAlertModalType } from '#ui/alert-modal/system-alert-modal-data.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { injectCallRunner } from '#ui/failure/inject-call-runner.ts';
import { FormTextInputComponent } from '#ui/form/form-text-input-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { ModalOverlayRef } from '#ui/overlay/modal-overlay-ref.ts';
import { SlOverlayPrimaryComponent } from '#ui/overlay/sl-overlay-primary-component.ts';
import { KioskPinService } from '../kiosk-pin-service.ts';
import { KioskModeModalMessages as Messages } from './kiosk-mode-modal-messages.ts';

/**
 * Turns this device into a kiosk, or shows how to sign in on another one. Open it with
 * `ModalOverlayService`.
 */
@Component({
  selector: 'sl-kiosk-mode-modal',
  imports: [FormTextInputComponent, SlBtnComponent, SlIconComponent, SlOverlayPrimaryComponent],
  templateUrl: './kiosk-mode-modal-component.html',
  styles: `
    :host {
      display: contents;
    }
    .ways {
      display: grid;
      grid-template-columns: repeat(auto-fit, minmax(15rem, 1fr));
      gap: 1rem;
    }
    section {
      display: flex;
      flex-direction: column;
      align-items: start;
      gap: 1rem;
      padding: 1.25rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-large);
      overflow-wrap: anywhere;
    }
    sl-form-text-input {
      align-self: stretch;
    }
  `,
})
export class KioskModeModalComponent {
  private readonly calls = injectCallRunner();
  private readonly modal = inject(SystemAlertModalService);
  private readonly pins = inject(KioskPinService);
  private readonly root = inject(RootService);

  protected readonly messages = Messages;
  protected readonly overlay = inject(ModalOverlayRef);
  protected readonly fetching = injectCallRunner();
  /**
   * Read once, when the modal opens. If it is empty, `enterKioskMode` rejects before it tries to
   * sign in.
   */
  protected readonly email = inject(AuthInfoService).authPerson()?.email ?? '';
  protected readonly loginUrl = `${inject(AppConfigService).getValue('app_origin')}/landing/kiosk-login`;
  protected readonly pin = signal('');

  constructor() {
    // A constructor can't wait, so the PIN arrives later. Until then, or if the fetch fails, `pin`
    // stays empty and `enterKioskMode` rejects it.
    void this.fetching.run(async () => this.pin.set(await this.pins.fetchPin()), {
      failed: Messages.FETCH_FAILED,
    });
  }

  protected async enter(): Promise<void> {
    if (!(await this.ask(Messages.ENTER_QUESTION, Messages.ENTER_WARNING))) return;
    // The PIN is read after the confirmation, so a newly generated one is used. There is no text
    // for success, because `enterKioskMode` ends by restarting the application.
    await this.calls.run(
      () => this.root.addLoadingPromise(this.pins.enterKioskMode(this.email, this.pin())),
      { failed: Messages.ENTER_FAILED },
    );
  }

  protected async generatePin(): Promise<void> {
    if (!(await this.ask(Messages.GENERATE_QUESTION, Messages.GENERATE_WARNING))) return;
    // The signal is set only after the request has succeeded, so a failure leaves the previous PIN
    // on display.
    await this.calls.run(
      async () => this.pin.set(await this.root.addLoadingPromise(this.pins.generateNewPin())),
      { failed: Messages.GENERATE_FAILED, succeeded: Messages.GENERATED },
    );
  }

  /**
   * Both questions share the same warning style and buttons, and the callers go on only if this
   * resolves to true.
   */
  private ask(heading: string, message: string): Promise<boolean> {
    return this.modal.confirm({
      modalType: SystemAlertModalType.WARNING,
      heading,
      message,
      closeBtn: Messages.CANCEL,
      confirmActionBtn: Messages.CONTINUE,
    });
  }
}
