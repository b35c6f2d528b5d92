/** The keys of "config.json" that decide which hosts the page talks to. */
export interface PolicyConfig {
  readonly slsrvGatewayHost?: string;
  readonly assetUrlPrefix?: string;
  readonly suggestionUrl?: string;
  readonly ftueVideoFolder?: string;
  readonly countryAppUrls?: readonly Partial<
    Record<'apiUrl' | 'cdnUrl' | 'suggestionUrl', string>
  >[];
  /** Where videos are uploaded, and where the pictures of linked videos lie. */
  readonly videoHosts?: readonly string[];
  readonly firebaseConfig?: { readonly authDomain?: string };
  readonly firebase?: { readonly useEmulator?: boolean };
  readonly errorMonitoringDsn?: string;
  readonly webFontUrl?: string;
  readonly gtm?: object;
  readonly userpilotAnalyticsToken?: string;
}

/**
 * Sources by directive, as one service needs them. Several of these are merged into the policy.
 */
type Sources = Readonly<Record<string, readonly string[]>>;

const TAG_MANAGER = 'https://www.googletagmanager.com';
const ANALYTICS = ['https://*.google-analytics.com', 'https://*.analytics.google.com', TAG_MANAGER];
/** The document database loads it after a failure, to learn whether there is a connection at all. */
const CONNECTION_TEST = 'https://www.google.com/images/cleardot.gif';
/**
 * Must have the form that `originsOf` returns, without path or closing slash, because
 * `fontSources` compares whole strings.
 */
const GOOGLE_FONTS = 'https://fonts.googleapis.com';
const GOOGLE_FONT_FILES = 'https://fonts.gstatic.com';
const TOURS = 'https://*.userpilot.io';
/**
 * The asterisk stands for any port.
 */
const EMULATORS = 'http://localhost:*';

/** The value of the "Content-Security-Policy" header for a deployment with this configuration. */
export function contentSecurityPolicy(config: PolicyConfig, nonce: string): string {
  // What the page needs without any service. Kinds of request that have no directive here, such as
  // frames, fall back to "default-src" and are blocked. Style elements must carry the same nonce
  // as the header.
  const policy: Record<string, readonly string[]> = {
    'default-src': ["'none'"],
    'script-src': ["'self'", "'wasm-unsafe-eval'"],
    'style-src': ["'self'", `'nonce-${nonce}'`],
    'img-src': ["'self'", 'data:', 'blob:'],
    'media-src': ["'self'", 'blob:'],
    'font-src': ["'self'"],
    'connect-src': ["'self'"],
    'worker-src': ["'self'"],
    'manifest-src': ["'self'"],
    'base-uri': ["'self'"],
    'form-action': ["'self'"],
    'frame-ancestors': ["'none'"],
    'require-trusted-types-for': ["'script'"],
    'trusted-types': ['angular', 'angular#components', 'default', 'dompurify'],
  };
  // Services only add to the directives above. None may name one that stands at 'none', because
  // browsers ignore 'none' as soon as another source is beside it.
  for (const service of [backendSources(config), fontSources(config), ...vendorSources(config)]) {
    for (const [directive, sources] of Object.entries(service)) {
      // A directive that is new, such as "frame-src", starts from an empty list. The set removes
      // repeats: with both Firebase and `gtm` configured, the tag manager appears once in
      // "script-src".
      policy[directive] = [...new Set([...(policy[directive] ?? []), ...sources])];
    }
  }
  return Object.entries(policy)
    .map(([directive, sources]) => [directive, ...sources].join(' '))
    .join('; ');
}

function backendSources({ countryAppUrls: regions = [], ...config }: PolicyConfig): Sources {
  const assets = originsOf(
    config.assetUrlPrefix,
    config.ftueVideoFolder,
    ...regions.map(({ cdnUrl }) => cdnUrl),
  );
  const apis = originsOf(
    config.slsrvGatewayHost,
    config.suggestionUrl,
    config.errorMonitoringDsn,
    ...regions.flatMap(({ apiUrl, suggestionUrl }) => [apiUrl, suggestionUrl]),
  );
  const videos = originsOf(...(config.videoHosts ?? []));
  // "connect-src" governs requests made by scripts, such as fetches and uploads, while the other
  // two govern image and media elements. Assets and videos are therefore listed in all three.
  return {
    'img-src': [...assets, ...videos],
    'media-src': [...assets, ...videos],
    'connect-src': [...apis, ...assets, ...videos],
  };
}

function fontSources({ webFontUrl }: PolicyConfig): Sources {
  const hosts = originsOf(webFontUrl);
  // Google serves the style sheet from one host and the font files from another. For other
  // providers, only the host of the style sheet is allowed.
  const files = hosts.includes(GOOGLE_FONTS) ? [GOOGLE_FONT_FILES] : [];
  return { 'style-src': hosts, 'font-src': [...hosts, ...files] };
}

function vendorSources(config: PolicyConfig): Sources[] {
  const { firebaseConfig: project, firebase, gtm, userpilotAnalyticsToken } = config;
  // Pairs a setting with the sources it calls for. Only truthiness counts: an empty `gtm` object
  // switches its sources on, an empty token does not.
  const services: [isUsed: unknown, sources: Sources][] = [
    [
      project,
      {
        'script-src': ['https://apis.google.com', TAG_MANAGER],
        'img-src': ['https://firebasestorage.googleapis.com', CONNECTION_TEST, ...ANALYTICS],
        'connect-src': ['https://*.googleapis.com', ...ANALYTICS],
        'trusted-types': ['firebase-js-sdk-policy', 'gapi#gapi', 'goog#html', "'allow-duplicates'"],
      },
    ],
    [project?.authDomain, { 'frame-src': [`https://${project?.authDomain}`] }],
    [
      firebase?.useEmulator,
      { 'connect-src': [EMULATORS], 'frame-src': [EMULATORS], 'img-src': [EMULATORS] },
    ],
    [
      gtm,
      {
        'script-src': [TAG_MANAGER],
        'img-src': ANALYTICS,
        'connect-src': ANALYTICS,
        'trusted-types': ['vendor-scripts', 'goog#html'],
      },
    ],
    [
      userpilotAnalyticsToken,
      {
        'script-src': [TOURS],
        'img-src': [TOURS],
        'connect-src': [TOURS, 'wss://*.userpilot.io'],
        'trusted-types': ['vendor-scripts'],
      },
    ],
  ];
  return services.filter(([isUsed]) => isUsed).map(([, sources]) => sources);
}

/**
 * Returns the origins of the URLs. Skips relative URLs and drops the key of a DSN. `URL` can't be
 * used, since it refuses the wildcards that a policy may contain.
 */
function originsOf(...urls: (string | undefined)[]): string[] {
  // An empty array vanishes in `flatMap`, so undefined and relative URLs leave no gap in the
  // result.
  return urls.flatMap(url => {
    const [, scheme, host] = /^(https?:\/\/)(?:[^/@]*@)?([\w.*:-]+)/.exec(url ?? '') ?? [];
    return host ? `${scheme}${host}` : [];
  });
}
