// The last step of the build: writes the service worker and the list of files that it may cache.
import { createHash } from 'node:crypto';
import { globSync, readFileSync, writeFileSync } from 'node:fs';
import { join, resolve } from 'node:path';
import { rolldown } from 'rolldown';
import { HASHED_FILE } from '../libs/platform/src/service-worker/hashed-file.ts';

const DIST = resolve('dist/browser');

// All in one file, because the content security policy allows no scripts from elsewhere.
const bundle = await rolldown({ input: 'libs/platform/src/service-worker/sorla-sw.ts' });
const { output } = await bundle.generate({ format: 'iife', minify: true });
await bundle.close();
const cachingWorker = readFileSync('node_modules/@angular/service-worker/ngsw-worker.js', 'utf8');
writeFileSync(join(DIST, 'sorla-sw.js'), `${output[0].code}\n;${cachingWorker}`);

const urls = globSync('**/*.*', { cwd: DIST })
  .map(file => `/${file}`)
  .filter(url => HASHED_FILE.test(url))
  .sort();
const hashOf = (url: string) =>
  createHash('sha1')
    .update(readFileSync(join(DIST, url)))
    .digest('hex');

const manifest = {
  configVersion: 1,
  index: '/index.html',
  appData: { main: /main-[\w-]+\.js/.exec(readFileSync(join(DIST, 'index.html'), 'utf8'))![0] },
  assetGroups: [
    {
      name: 'app',
      installMode: 'lazy',
      updateMode: 'lazy',
      cacheQueryOptions: { ignoreVary: true },
      urls,
      patterns: [],
    },
  ],
  dataGroups: [],
  hashTable: Object.fromEntries(urls.map(url => [url, hashOf(url)])),
  navigationUrls: [],
};
writeFileSync(join(DIST, 'ngsw.json'), JSON.stringify(manifest));
