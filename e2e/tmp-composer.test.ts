import { expect } from '@playwright/test';
import { openAs, test } from './test.ts';

test('look @phone', async ({ page, isMobile }) => {
  const shot = (name: string) =>
    page.screenshot({ path: `/tmp/cmp/${isMobile ? 'p' : 'd'}-${name}.png` });
  page.on('console', m => {
    if (m.type() === 'error') console.log(m.text());
  });
  await openAs(page, 'helen.marchetti@mapleridge.example', '/home');
  await page.getByRole('button', { name: 'Add post' }).click();
  await page.getByRole('menuitem', { name: 'Announcement' }).click();
  await page.getByRole('textbox', { name: 'Headline' }).click();
  await expect(page.getByRole('textbox', { name: 'Headline' })).toBeFocused();
  await page.keyboard.type('Early dismissal on Friday');
  await shot('form');
  await page.getByRole('button', { name: 'Preview' }).click();
  await expect(page.getByRole('heading', { name: 'Preview' })).toBeVisible();
  await page.waitForTimeout(1000);
  await shot('preview');
  await page.getByRole('button', { name: 'Publish', exact: true }).first().click();
  await page.waitForTimeout(700);
  await shot('published');
  await page.waitForTimeout(3000);
  await shot('feed');
});
