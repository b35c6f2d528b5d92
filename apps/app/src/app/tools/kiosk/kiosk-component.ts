/*
 * Forms the lasting frame around the routed pages and puts a PIN before the actions that change or
 * leave the kiosk. An action goes through handleKioskAction, which asks for the PIN if the
 * configuration demands it and runs the action only after the right one. While the dialog is open,
 * a flag on KioskService makes that known outside this component. A starting scan closes the menu,
 * so that it does not cover what the student should see.
 */
import { CdkMenuItem, CdkMenuTrigger } from '@angular/cdk/menu';
import { DatePipe } from '@angular/common';
import { Component, inject, viewChild } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { RouterOutlet } from '@angular/router';
import { firstValueFrom } from 'rxjs';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { SorlaFacade } from '#app/session/sorla-facade.ts';
import { KioskPermissionsService } from '#app/shared/kiosk-setup/kiosk-permissions-service.ts';
import { SlBtnComponent } from '#ui/button/sl-btn-component.ts';
import { SlEmptyStateComponent } from '#ui/empty-state/sl-empty-state-component.ts';
import { SlIconComponent } from '#ui/icon/sl-icon-component.ts';
import { OverlayHost } from '#ui/layer/overlay-host.ts';
import { SlMenuDirective } from '#ui/menu/sl-menu-directive.ts';
import { SlPressComponent } from '#ui/press/sl-press-component.ts';
import { MINUTE, injectNow } from '#ui/time/inject-now.ts';
import { KioskAudioService } from './kiosk-audio-service.ts';
import { KioskMessages } from './kiosk-messages.ts';
import { KioskPinDialogComponent } from './kiosk-pin-dialog-component.ts';
import { KioskService } from './kiosk-service.ts';

/**
 * The label also reaches the PIN dialog, where it becomes the text of the submit button, so it
 * should name what will happen.
 */
interface KioskAction {
  readonly label: string;
  readonly run: () => Promise<void>;
}

/** The frame of a shared device in the hall. It keeps its users away from everything else. */
@Component({
  selector: 'sl-kiosk',
  imports: [
    CdkMenuItem,
    CdkMenuTrigger,
    DatePipe,
    RouterOutlet,
    SlBtnComponent,
    SlEmptyStateComponent,
    SlIconComponent,
    SlMenuDirective,
    SlPressComponent,
  ],
  providers: [KioskAudioService],
  host: { '(document:contextmenu)': 'onContextMenu($event)' },
  templateUrl: './kiosk-component.html',
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: 1rem;
      min-height: 100dvh;
      padding: 1rem 1.75rem 1.75rem;
    }
    header {
      display: flex;
      align-items: center;
      gap: 0.75rem;
    }
    img {
      width: 2.25rem;
    }
    .school {
      flex: 1;
      overflow: hidden;
      color: var(--sl-text-muted);
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    time {
      font-variant-numeric: tabular-nums;
    }
    main {
      display: grid;
      flex: 1;
      grid-template-columns: minmax(0, 1fr);
    }
    router-outlet {
      display: none;
    }
    .notice {
      display: grid;
      place-content: center;
      gap: 1rem;
      text-align: center;
    }
    @media (width < 600px) {
      :host {
        padding: 1rem;
      }
    }
    /* Large text leaves no room for the school's name. */
    @media (width < 320px) {
      header {
        gap: 0.375rem;
      }
      img {
        width: 36px;
      }
      .school {
        visibility: hidden;
      }
    }
  `,
})
export class KioskComponent {
  private readonly config = inject(AppConfigService);
  private readonly host = inject(OverlayHost);
  /**
   * Undefined as long as no trigger is rendered, hence the optional call when a scan starts.
   */
  private readonly menu = viewChild(CdkMenuTrigger);

  protected readonly kiosk = inject(KioskService);
  protected readonly isEnabled = inject(KioskPermissionsService).isKioskEnabled;
  protected readonly sorla = inject(SorlaFacade).sorlaInfo;
  protected readonly now = injectNow(MINUTE);
  protected readonly messages = KioskMessages;
  /**
   * Must stand before the list below, which reads it: fields are initialised in the order in which
   * they are written.
   */
  protected readonly logout = { label: KioskMessages.LOGOUT, run: () => this.kiosk.logout() };
  protected readonly actions: readonly KioskAction[] = [
    this.logout,
    { label: KioskMessages.EDIT, run: () => this.kiosk.editKiosk() },
    { label: KioskMessages.RESET, run: () => this.kiosk.resetKiosk() },
  ];

  /**
   * The subscription belongs in the constructor because takeUntilDestroyed without an argument
   * needs an injection context.
   */
  constructor() {
    this.kiosk.scanStarted.pipe(takeUntilDestroyed()).subscribe(() => this.menu()?.close());
  }

  /**
   * The order of the condition matters. If the configuration asks for no PIN, the right side is
   * never evaluated and no dialog opens. Otherwise a closed or expired dialog yields false and the
   * action is dropped without a message.
   */
  protected async handleKioskAction({ label, run }: KioskAction): Promise<void> {
    if (!this.config.getValue('kioskLogoutRequiresPin') || (await this.askForPin(label))) {
      await run();
    }
  }

  /**
   * The host listens on the document, so this also covers overlays outside the component's own
   * element. Outside kiosk mode the browser's menu stays available.
   */
  protected onContextMenu(event: Event): void {
    if (this.kiosk.isKioskMode()) event.preventDefault();
  }

  /**
   * Resolves to true only if the dialog closed with true. Every other way of closing counts as a
   * no.
   */
  private async askForPin(actionLabel: string): Promise<boolean> {
    // Set before the dialog opens and cleared once it has closed, so the flag spans the whole time
    // in which somebody may be typing.
    this.kiosk.isAskingForPin.set(true);
    const { closed } = this.host.openDialog<boolean>(KioskPinDialogComponent, {
      data: actionLabel,
    });
    // Without a default, firstValueFrom rejects if the stream completes without a value. The flag
    // would then stay set, as the line that clears it would be skipped.
    const isUnlocked = await firstValueFrom(closed, { defaultValue: false });
    this.kiosk.isAskingForPin.set(false);
    // A dialog dismissed without a result can deliver undefined, which becomes false here.
    return !!isUnlocked;
  }
}
