// Runs after `ng build`, which makes a chunk of every piece of shared code, however small. Over six
// connections, dozens of tiny requests cost more than their bytes, so chunks that load together are merged.
import { readFileSync, readdirSync, rmSync, writeFileSync } from 'node:fs';
import { basename, join, resolve } from 'node:path';
import { rolldown } from 'rolldown';

const DIST = resolve('dist/browser');

/**
 * Each row becomes one file: the named chunks and all that they import, except what an earlier row took.
 * A chunk is named after the lazily imported file.
 */
const BUNDLES = {
  // What the vendor's libraries share. The sign-in waits for it, so it comes before all that pages share.
  'hosted services': ['fetch-hosted-values', 'hosted-identity'],
  'sign-in': [
    'auth-service',
    'backend-transport',
    'deep-link-service',
    'external-link-service',
    'roster-stream-sso-service',
    'show-hints',
    'sso-service',
  ],
  overlays: ['announce', 'overlay-host'],
  frame: ['layout-component', 'frame-routes'],
  'after-sign-in': [
    'app-updater-service',
    'ftue-service',
    'generic-realtime-event-handler',
    'hall-pass-realtime-handler',
    'notification-handler-registry',
    'open-sorla-service',
    'own-id-service',
    'screen-reader-service',
    'service-worker',
    'sign-out-questions',
    'startup-service',
  ],
  home: ['home-routes', 'early-feed', 'short-cards'],
  'home, when idle': [
    'comment-handler-service',
    'sl-short-event-card-component',
    'sl-top-of-feed-component',
  ],
  'small pages': [
    'bm-dashboard-component',
    'bm-routes',
    'checkin-routes',
    'dm-list-component',
    'events-calendar-page-component',
    'events-page-routes',
    'groups-routes',
  ],
};

/**
 * What at least three pages or dialogs share beside the bundles. It needs nothing from the files of single
 * pages, because whatever it imports is shared by as many. Whoever opens one of these pages by its address
 * waits for its row and the one above, but not for `REST`, which the dialogs and other pages share.
 */
const SHARED = {
  'shared by dashboards': ['hpm-routes', 'my-tools-component', 'people-routes'],
  'shared by large pages': [
    'ftm-periods-component',
    'ftm-routes',
    'id-module-routes',
    'kiosk-routes',
    'my-class-page-component',
    'pm-routes',
    'pm-teams-component',
  ],
};
const REST = 'shared';
const MIN_SHARE_COUNT = 3;
/** Is merged into `REST`, so that `common-code.ts` loads all shared files with it. */
const LOADED_IN_ADVANCE = 'composer-routes';

/** In bytes. The vendor's code alone has 72 kB, but a bundle also takes in whatever shared code it imports. */
const LARGEST_HOSTED_SERVICES = 90_000;

/** Makes Chromium compile the whole script on another thread while it downloads. */
const COMPILE_HINT = '//# allFunctionsCalledOnLoad\n';

const scripts = readdirSync(DIST).filter(file => file.endsWith('.js'));

function findChunks(name: string): string[] {
  const files = scripts.filter(file => file.replace(/-[\w-]{8}\.js$/, '') === name);
  if (!files.length) throw new Error(`The build has no chunk named "${name}"`);
  return files;
}

/** The named chunks and all that they import statically. */
function findNeeded(names: readonly string[]): Set<string> {
  const needed = new Set(names.flatMap(findChunks));
  // A set also visits what is added during the loop.
  for (const file of needed) {
    const code = readFileSync(join(DIST, file), 'utf8');
    for (const [, path] of code.matchAll(/(?:from|import)\s*"\.\/([^"]+)"/g)) needed.add(path!);
  }
  return needed;
}

const [main] = findChunks('main');
const bundle = await rolldown({
  input: join(DIST, main!),
  preserveEntrySignatures: 'allow-extension',
  // Pages that are merged load together on purpose.
  checks: { ineffectiveDynamicImport: false },
});
// Home must not wait for the code of the work that starts after it, so what both need loads with the frame.
const neededByHome = findNeeded(BUNDLES.home);
const sharedWithHome = [...findNeeded(BUNDLES['after-sign-in'])].filter(file =>
  neededByHome.has(file),
);
const groups = Object.entries({ main: ['main'], ...BUNDLES }).map(([name, chunks]) => {
  const files = chunks.flatMap(findChunks);
  if (name === 'frame') files.push(...sharedWithHome);
  return { name, test: (path: string) => files.includes(basename(path)) };
});
const sharedGroups = Object.entries(SHARED).map(([name, chunks]) => {
  const files = findNeeded(chunks);
  const test = (path: string) => files.has(basename(path));
  return { name, test, minShareCount: MIN_SHARE_COUNT };
});
const { output } = await bundle.generate({
  entryFileNames: 'main-[hash].js',
  chunkFileNames: 'chunk-[hash].js',
  codeSplitting: {
    groups: [...groups, ...sharedGroups, { name: REST, minShareCount: MIN_SHARE_COUNT }],
  },
  // Shortens the names that have become unique by the merge.
  minify: true,
  postBanner: ({ isEntry }) => (isEntry ? COMPILE_HINT : ''),
});
await bundle.close();

const chunks = output.filter(file => file.type === 'chunk');
const rest = chunks.find(({ name }) => name === REST);
if (!rest?.moduleIds.some(path => basename(path).startsWith(LOADED_IN_ADVANCE))) {
  throw new Error(`"${LOADED_IN_ADVANCE}" no longer loads what several pages share`);
}
const hosted = chunks.find(({ name }) => name === 'hosted services');
if (!hosted || hosted.code.length > LARGEST_HOSTED_SERVICES) {
  throw new Error('Signing in would wait for code that pages share, see "hosted services"');
}
const runtime = chunks.find(({ name }) => name === 'rolldown-runtime')!.fileName;
const neededToSignIn = [output[0].fileName, hosted.fileName, runtime];
for (const file of ['browser-auth-sdk', ...BUNDLES['hosted services']].flatMap(findChunks)) {
  const chunk = chunks.find(({ moduleIds }) => moduleIds.some(path => basename(path) === file))!;
  for (const { fileName, name } of chunks) {
    if (chunk.imports.includes(fileName) && !neededToSignIn.includes(fileName))
      throw new Error(`Signing in would wait for the chunk "${name}", which "${file}" imports`);
  }
}
for (const { moduleIds } of chunks) {
  for (const path of moduleIds) if (scripts.includes(basename(path))) rmSync(path);
}
for (const { fileName, code } of chunks) writeFileSync(join(DIST, fileName), code);

const page = join(DIST, 'index.html');
// Otherwise, the browser would ask for this file only once another one has arrived.
const preload = `<link rel="modulepreload" href="${runtime}"/></head>`;
const html = readFileSync(page, 'utf8').replaceAll(main!, output[0].fileName);
writeFileSync(page, html.replace('</head>', preload));
