import { expect } from '@playwright/test';
import { test } from './test.ts';

test('no credentials of the school stay on the device', async ({ page }) => {
  const said: string[] = [];
  page.on('console', message => said.push(message.text()));
  await page.goto('/');
  await page.getByLabel('Email address').fill('helen.marchetti@mapleridge.example');
  await page.getByLabel('Password').fill('maple');
  const answer = page.waitForResponse(/LoginManager\/login/i);
  await page.getByRole('button', { name: 'Next' }).click();
  expect((await (await answer).body()).toString()).not.toContain('secret-of-');
  await expect(page.getByRole('navigation', { name: 'Modules' })).toBeVisible();
  await page.goto('/people/rostering');
  await expect(page.getByLabel('Client Secret')).toHaveValue(/secret-of-/);

  const kept = await page.evaluate(async () => {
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
  expect(kept).toContain('Maple Ridge Middle School');
  expect(kept + said.join()).not.toMatch(/secret-of-|access-of-/);
});
