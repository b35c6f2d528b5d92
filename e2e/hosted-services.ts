import { type Page, type Route, expect } from '@playwright/test';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { contentSecurityPolicy } from '#domain/content-policy/content-security-policy.ts';

const firebaseConfig = {
  apiKey: 'key',
  appId: '1:2:web:3',
  authDomain: 'auth.example',
  projectId: 'school',
};

/**
 * Configures a hosted project for the page, and answers the vendor's calls that the client makes.
 * The local platform issues the ID tokens. `settings` are the remote configuration; without any,
 * fetching them fails.
 */
export async function connectHostedServices(page: Page, platform: Platform) {
  const vendor = {
    settings: { kioskEnabled: 'true' } as object | undefined,
    database: new HostedDatabase(),
  };
  await page.route('/config.json', async route => {
    const config = (await (await route.fetch()).json()) as object;
    const changes = { firebaseConfig, kioskEnabled: false, remoteConfigFetchIntervalMillis: 0 };
    await route.fulfill({ json: { ...config, ...changes } });
  });
  await page.route(
    url => url.origin === platform.url && !/\.|local-platform/.test(url.pathname),
    allowVendor,
  );

  const answers: Readonly<Record<string, (body: { readonly token: string }) => unknown>> = {
    'accounts:signInWithCustomToken': async ({ token }) => {
      const request = { method: 'POST', body: token };
      const idToken = await fetch(`${platform.url}/local-platform/id-token`, request);
      return { idToken: await idToken.text(), refreshToken: token, expiresIn: '3600' };
    },
    'accounts:lookup': () => ({ users: [{ localId: 'clara' }] }),
    '/v1/projects?': () => ({ authorizedDomains: ['localhost'] }),
    '/installations': () => ({
      fid: 'c1234567890123456789ab',
      refreshToken: 'refresh',
      authToken: { token: 'a.b.c', expiresIn: '604800s' },
    }),
    'firebase:fetch': () =>
      vendor.settings && { state: 'UPDATE', entries: vendor.settings, templateVersion: '1' },
    '/webConfig': () => ({ measurementId: 'G-1' }),
    '/gtag/js': () => [],
    'firebasestorage.': () => ({ downloadTokens: 'token' }),
  };
  await page.route(/^https:/, async route => {
    const request = route.request();
    if (request.url().includes('firestore.')) return vendor.database.answer(route);
    const [, answer] = Object.entries(answers).find(([part]) => request.url().includes(part)) ?? [];
    // Never answers, like a host that a school's filter blocks.
    if (!answer) return undefined;
    const json = await answer((request.postDataJSON() ?? {}) as { token: string });
    const headers = {
      'access-control-allow-origin': '*',
      'access-control-expose-headers': 'etag',
      etag: '1',
    };
    return json ? route.fulfill({ headers, json }) : route.abort();
  });
  return vendor;
}

/** Serves the page with the policy of a deployment that has a project. */
async function allowVendor(route: Route): Promise<void> {
  const response = await route.fetch();
  const headers = response.headers();
  const [, nonce = ''] = /'nonce-(.*?)'/.exec(headers['content-security-policy']!)!;
  const host = 'http://*.localhost:*';
  const config = { slsrvGatewayHost: host, assetUrlPrefix: host, firebaseConfig };
  headers['content-security-policy'] = contentSecurityPolicy(config, nonce);
  await route.fulfill({ response, headers });
}

/**
 * Stands in for the vendor's database. It streams numbered messages and contains only the alerts
 * for the signed-in person.
 */
class HostedDatabase {
  isDown = false;
  private readonly alerts: string[] = [];
  private failures = 0;
  private parent = '';
  private targetIds: number[] = [];
  private sent = 0;
  /** The request that waits for the next message. */
  private stream: Route | undefined;

  /** Waits until the client has noticed that there is no connection. */
  async fail(): Promise<void> {
    await expect.poll(() => this.failures).toBeGreaterThan(1);
  }

  async addAlert(heading: string): Promise<void> {
    if (!this.isDown) await expect.poll(() => !!this.stream).toBe(true);
    this.alerts.push(heading);
    if (this.stream) await this.send(this.change(heading));
  }

  async answer(route: Route): Promise<void> {
    const { pathname, searchParams } = new URL(route.request().url());
    if (this.isDown) {
      this.failures++;
      return route.abort();
    }
    if (!searchParams.has('SID')) {
      this.readTarget(route.request().postData()!);
      return reply(route, [[0, ['c', 'session', '', 8, 12, 30_000]]]);
    }
    if (!pathname.includes('/Listen/')) return undefined;
    if (route.request().method() === 'POST') return reply(route, [1, 0, 0]);
    this.stream = route;
    if (searchParams.get('AID') !== '0') return undefined;
    const { targetIds } = this;
    return this.send(
      { targetChange: { targetChangeType: 'ADD', targetIds } },
      ...this.alerts.map(heading => this.change(heading)),
      { targetChange: { targetChangeType: 'CURRENT', targetIds, resumeToken: 'AA==' } },
    );
  }

  private readTarget(body: string): void {
    for (const text of new URLSearchParams(body).values()) {
      if (!text.includes('/realtime-events/')) continue;
      const { addTarget } = JSON.parse(text) as {
        readonly addTarget: { readonly targetId: number; readonly query: { parent: string } };
      };
      this.targetIds = [addTarget.targetId];
      this.parent = addTarget.query.parent;
    }
  }

  private change(heading: string): object {
    const map = (fields: object) => ({ mapValue: { fields } });
    const time = '2026-01-01T00:00:00Z';
    const document = {
      name: `${this.parent}/events/${this.alerts.indexOf(heading)}`,
      createTime: time,
      updateTime: time,
      fields: {
        type: { stringValue: 'GENERIC_NOTIFICATION' },
        payload: map({ systemAlertData: map({ heading: { stringValue: heading } }) }),
      },
    };
    return { documentChange: { document, targetIds: this.targetIds } };
  }

  private async send(...changes: object[]): Promise<void> {
    const stream = this.stream!;
    this.stream = undefined;
    const readTime = new Date(Date.UTC(2026, 0, 1, 0, 0, this.sent)).toISOString();
    const messages = [...changes, { targetChange: { readTime } }];
    await reply(
      stream,
      messages.map(message => [++this.sent, [message]]),
    );
  }
}

function reply(route: Route, answer: unknown): Promise<void> {
  const text = JSON.stringify(answer);
  const headers = {
    'access-control-allow-credentials': 'true',
    'access-control-allow-origin': route.request().headers()['origin']!,
  };
  return route.fulfill({ headers, body: `${text.length}\n${text}` });
}
