import { inspect } from 'node:util';
import { type Page, expect } from '@playwright/test';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';
import { telemetry } from '../apps/local-platform/src/telemetry/telemetry.ts';
import { test } from './test.ts';

/**
 * Returns a function that resolves to everything that the page has reported or written to its
 * console, which stands in for monitoring.
 */
function overhear(page: Page, { regions }: Platform): () => Promise<string> {
  const said: Promise<unknown>[] = [];
  page.on('console', message => {
    // The console's text shows objects only in part. Read them before their page closes.
    const objects = message.args().map(one => one.jsonValue().catch(() => undefined));
    said.push(Promise.resolve(message.text()), ...objects);
  });
  return async () => {
    const reports = regions.flatMap(({ schools }) => schools.map(telemetry));
    return inspect([await Promise.all(said), reports], { depth: null, maxArrayLength: null });
  };
}

/** Everything that the device stores for the page. */
function readStorage(page: Page): Promise<string> {
  return page.evaluate(async () => {
    const wait = <T>(request: IDBRequest<T>) =>
      new Promise<T>((resolve, reject) => {
        request.onsuccess = () => resolve(request.result);
        request.onerror = () => reject(new Error('The browser database does not answer'));
      });
    const values: unknown[] = [Object.entries(localStorage), Object.entries(sessionStorage)];
    for (const { name = '' } of await indexedDB.databases()) {
      const database = await wait(indexedDB.open(name));
      for (const store of database.objectStoreNames) {
        values.push(await wait(database.transaction(store).objectStore(store).getAll()));
      }
    }
    return JSON.stringify(values);
  });
}

test('no credentials of the school stay on the device, and no token leaks', async ({
  page,
  platform,
}) => {
  const overheard = overhear(page, platform);
  await page.goto('/');
  await page.getByLabel('Email address').fill('helen.marchetti@mapleridge.example');
  await page.getByLabel('Password').fill('maple');
  const answer = page.waitForResponse(/LoginManager\/login/i);
  await page.getByRole('button', { name: 'Next' }).click();
  expect((await (await answer).body()).toString()).not.toContain('secret-of-');
  await expect(page.getByRole('navigation', { name: 'Modules' })).toBeVisible();
  await page.goto('/people/rostering');
  await expect(page.getByLabel('Client Secret')).toHaveValue(/secret-of-/);

  platform.switches.add('failure');
  const failed = page.waitForRequest(request => !!request.headers()['token']);
  const complaint = page.waitForEvent('console', message =>
    message.text().includes('Out of order'),
  );
  await page.reload();
  await complaint;
  const [, , signature] = (await failed).headers()['token']!.split('.');

  const kept = await readStorage(page);
  expect(kept).toContain('Maple Ridge Middle School');
  expect(kept + (await overheard())).not.toMatch(/secret-of-|access-of-/);
  expect(await overheard()).not.toContain(signature);
});

test.describe(() => {
  test.use({ userAgent: 'Mozilla/5.0 (Linux; Android 15) com.sorla.app/7.9.0' });

  test('the phone shell opens the application with the answer of a sign-in, which leaves no trace', async ({
    page,
    platform,
  }) => {
    const overheard = overhear(page, platform);
    await page.addInitScript(() => {
      // As in the phone shell, listeners that are added late also receive the event.
      const add = document.addEventListener.bind(document);
      document.addEventListener = (type: string, listener: EventListener) => {
        add(type, listener);
        if (type === 'deviceready') listener(new Event(type));
      };
    });
    // A URL that contains only an overlay is dropped, with a warning.
    await page.goto('/(modal:selection-assigner/hall-pass)?accessToken=s3cret');
    await expect(page.getByLabel('Email address')).toBeVisible();
    await page.evaluate("handleOpenURL('sorla://login?provider=clever&accessToken=s3cret')");
    await expect(page.getByRole('heading', { name: 'Sign in to Sorla?' })).toBeVisible();

    expect(await overheard()).toContain('selection-assigner');
    expect((await overheard()) + (await readStorage(page))).not.toContain('s3cret');
  });
});
