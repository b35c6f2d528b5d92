import { DOCUMENT, Service, inject } from '@angular/core';
import { Router } from '@angular/router';
import { Subject, debounceTime } from 'rxjs';
import { AppRuntimeService } from '#platform/device/app-runtime-service.ts';
import { phoneShell } from '#platform/device/phone-shell.ts';
import { Monitoring } from '#platform/monitoring/monitoring.ts';
import { OpenedUrls } from '#platform/opened-urls/opened-urls.ts';
import { AppConfigService } from '#app/core/config/app-config-service.ts';
import { isRosterStreamSsoEnabled } from '#app/core/config/roster-stream-sso-flags.ts';

const HOME = '/home';
const SIGN_IN_RETURN = '/landing/sso-return';
/**
 * The sign-in pages that links may open: from an invitation, from a mail about a new password, and from the
 * broker.
 */
const LINKED_SIGN_IN = /^\/landing(2|\/(pin|reset)\/|\/email\/rosterstream-callback)/;
/**
 * Starting, resuming and opening a URL can happen within this time, each with the same link. In
 * milliseconds.
 */
const BURST = 300;

/**
 * The data of the link that opened the application. The service's own keys begin with "$", "+" or
 * "~".
 */
type LinkData = Readonly<Record<string, unknown>>;

/**
 * Opens the right page for people who followed a link into the application or return from signing
 * in.
 */
@Service()
export class DeepLinkService {
  private readonly config = inject(AppConfigService);
  private readonly document = inject(DOCUMENT);
  private readonly monitoring = inject(Monitoring);
  private readonly openedUrls = inject(OpenedUrls);
  private readonly router = inject(Router);
  private readonly runtime = inject(AppRuntimeService);
  private readonly sessions$ = new Subject<object>();

  async startup(): Promise<void> {
    if (!this.runtime.isNativeApp()) return;
    await this.runtime.ready();
    this.sessions$
      .pipe(debounceTime(BURST))
      .subscribe(session => void this.handleDeepLink(session));
    this.document.addEventListener('resume', () => void this.readLink());
    this.openedUrls.opened$.subscribe(url => {
      const hasBroker = isRosterStreamSsoEnabled(this.config.getValue('rosterStreamSSOEnabled'));
      void (hasBroker ? this.readLink() : this.returnToSignIn(url));
    });
    await this.readLink();
  }

  private async returnToSignIn(url: string): Promise<void> {
    const queryParams = signInResultOf(url);
    if (!queryParams) return;
    await this.router.navigate([SIGN_IN_RETURN], { queryParams, replaceUrl: this.isSigningIn() });
  }

  /** Asks the deep-link service how the application was opened or brought back. */
  private async readLink(): Promise<void> {
    const { Branch } = phoneShell;
    if (!Branch) {
      console.warn('Branch SDK not available');
      return;
    }
    try {
      if (this.config.getValue('disableBranchTracking')) await Branch.disableTracking(true);
      this.sessions$.next(await Branch.initSession());
    } catch (cause) {
      this.monitoring.capture(new Error('Failed to read the link', { cause }));
    }
  }

  private async handleDeepLink(session: object): Promise<void> {
    const target = targetOf('data' in session ? (session.data as LinkData) : (session as LinkData));
    if (!target) return;
    try {
      const url = this.router.parseUrl(target.route);
      Object.assign(url.queryParams, target.queryParams);
      await this.router.navigateByUrl(url, { replaceUrl: this.isSigningIn() });
    } catch (cause) {
      this.monitoring.capture(new Error('Failed to navigate to Branch route', { cause }));
    }
  }

  /**
   * During the sign-in, a link replaces the page. Otherwise Back would return to the sign-in
   * afterwards.
   */
  private isSigningIn(): boolean {
    return this.router.url.startsWith('/landing/');
  }
}

/**
 * The query with which Clever returns through the application's own URL scheme. The identity
 * service uses the same scheme for Google and Microsoft, and reads those URLs itself.
 */
export function signInResultOf(url: string): Readonly<Record<string, string>> | undefined {
  const query = new URLSearchParams(url.split('?')[1]);
  const isResult = query.has('accessToken') || query.has('error');
  return isResult ? Object.fromEntries(query) : undefined;
}

/** The page to which a link leads. Only the sign-in pages in `LINKED_SIGN_IN` open, others lead Home. */
export function targetOf(link: LinkData): { route: string; queryParams: LinkData } | undefined {
  const route = link['route'] ?? link['$deeplink_path'];
  if (link['+clicked_branch_link'] !== true || typeof route !== 'string' || !route)
    return undefined;
  const path = `/${route.replace(/^\/+/, '')}`;
  if (path.startsWith('/landing') && !LINKED_SIGN_IN.test(path)) {
    return { route: HOME, queryParams: {} };
  }
  const own = Object.entries(link).filter(([key]) => !/^[$+~]/.test(key));
  // The service may send a PIN as a number, but pages expect the texts of a URL.
  const queryParams = Object.fromEntries(own.map(([key, value]) => [key, String(value)]));
  return { route: path, queryParams };
}
