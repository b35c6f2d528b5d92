import { existsSync, readFileSync } from 'node:fs';
import { expect } from '@playwright/test';
import { openAs, test } from './test.ts';

test.use({ serviceWorkers: 'allow' });

test('a newer build is offered on the way home, and "Update now" loads it', async ({
  page,
  context,
}) => {
  test.skip(!existsSync('dist/browser/ngsw.json'), 'Only `npm run build` makes the worker');
  await openAs(page, 'clara.whitlock@mapleridge.example', '/people');
  await page.waitForFunction(() => navigator.serviceWorker.controller);
  await page.getByRole('link', { name: 'Messages' }).click();
  await expect(page.getByText('Amara Okonkwo')).toBeVisible();

  const manifest = JSON.parse(readFileSync('dist/browser/ngsw.json', 'utf8')) as object;
  const newer = { ...manifest, appData: { main: 'main-NEWBUILD.js' } };
  await context.route('**/ngsw.json*', route => route.fulfill({ json: newer }));
  const offer = page.getByText('Update available!');
  await expect(async () => {
    await page.evaluate(() => document.dispatchEvent(new Event('visibilitychange')));
    await page
      .getByRole('link', { name: 'Sorla', exact: true })
      .click({ timeout: 1000 })
      .catch(() => undefined);
    await expect(offer).toBeVisible({ timeout: 1000 });
  }).toPass();

  const reloaded = page.waitForEvent('load');
  await page.getByRole('button', { name: 'Update now' }).click();
  await reloaded;
  await expect(page.getByRole('link', { name: 'Messages' })).toBeVisible();
});
