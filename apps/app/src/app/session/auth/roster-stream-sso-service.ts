import { Service, inject } from '@angular/core';
import { LoginManager } from '#generated/services/login_manager';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { grpcClient } from '#wire/client/grpc-client.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { LinkOpenerService } from '#app/core/link-opener/link-opener-service.ts';
import type { AuthResult } from './auth-result.ts';
import { AuthService } from './auth-service.ts';
import { createSsoState } from './sso-state.ts';

/** Signs people in through the broker of their school's roster, which supports many services. */
@Service()
export class RosterStreamSsoService {
  private readonly authService = inject(AuthService);
  private readonly config = inject(AppConfigService);
  private readonly linkOpener = inject(LinkOpenerService);
  private readonly loginManager = grpcClient(LoginManager);
  private readonly runtime = inject(AppRuntimeService);

  /** Opens the broker's page, which returns to `SsoReturnComponent`. */
  initiateLogin(provider: string): void {
    const { callbacks, clientId, host } = this.config.getValue('rosterStreamSSO');
    const platform =
      (['ios', 'android'] as const).find(one => this.runtime.isNativeApp(one)) ?? 'browser';
    const callback = callbacks[platform];
    if (!callback) throw new Error(`No callback URL configured for platform: ${platform}`);
    const returnUrl = `${callback}?state=${createSsoState()}&provider=${provider}`;
    const url = `${host}/login/${provider}/${clientId}?callback=${encodeURIComponent(returnUrl)}`;
    this.linkOpener.open(new URL(url, location.origin).href, '_self');
  }

  /** Signs in with the code that the broker has returned. */
  async login(code: string): Promise<AuthResult> {
    return this.authService.handleAuthResponse(await this.loginManager.rosterstreamLogin({ code }));
  }
}
