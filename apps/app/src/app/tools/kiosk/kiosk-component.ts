import { Component, inject } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { SlBtnComponent } from '#ui/button';
import { OverlayHost } from '#ui/layer';
import { AppConfigService } from '#app/core/config';
import { AuthService } from '#app/session/auth';
import { AuthInfoService, SorlaFacade } from '#app/session';
import { SlLogoComponent } from '#app/session/logo/components';
import { KioskLogoutComponent } from './kiosk-logout-component.ts';
import { KioskMessages } from './kiosk-messages.ts';

/** The frame of a device that stands in the hall. Who uses it sees nothing else. */
@Component({
  selector: 'sl-kiosk',
  imports: [SlBtnComponent, SlLogoComponent],
  template: `
    <header>
      <img src="sorla-icon.svg" alt="" />
      <span class="header-md">{{ messages.TITLE }}</span>
      <sl-btn variant="icon-secondary" size="large" icon="sl-logout" (pressed)="logout()">
        {{ messages.LOGOUT }}
      </sl-btn>
    </header>
    <main>
      <sl-logo class="large" />
      <h1>{{ sorla()?.name }}</h1>
      <p>
        {{ messages.DEVICE }} <b>{{ person()?.displayName }}</b>
      </p>
    </main>
  `,
  styles: `
    :host {
      display: flex;
      flex-direction: column;
      gap: 1.5rem;
      height: 100dvh;
      padding: 1.5rem 2rem 2rem;
    }
    header {
      display: flex;
      align-items: center;
      gap: 0.75rem;
    }
    header img {
      width: 2.75rem;
    }
    header span {
      flex: 1;
    }
    main {
      display: grid;
      flex: 1;
      place-content: center;
      justify-items: center;
      gap: 1rem;
      padding: 2rem;
      border: 1px solid var(--sl-border);
      border-radius: var(--sl-radius-sheet);
      background: var(--sl-bg-card);
      text-align: center;
    }
    h1 {
      font: var(--sl-type-header-xxl);
    }
    p {
      font: var(--sl-type-body-md);
      color: var(--sl-text-muted);
    }
    @media (width < 600px) {
      :host {
        padding: 1rem;
      }
      h1 {
        font: var(--sl-type-header-xl);
      }
    }
  `,
})
export class KioskComponent {
  private readonly authService = inject(AuthService);
  private readonly config = inject(AppConfigService);
  private readonly host = inject(OverlayHost);

  protected readonly sorla = inject(SorlaFacade).sorlaInfo;
  protected readonly person = inject(AuthInfoService).authPerson;
  protected readonly messages = KioskMessages;

  protected async logout(): Promise<void> {
    if (this.config.getValue('kioskLogoutRequiresPin')) {
      const dialog = this.host.openDialog<boolean>(KioskLogoutComponent);
      if (!(await firstValueFrom(dialog.closed))) return;
    }
    await this.authService.logout({ page: '/landing/kiosk-login' });
  }
}
