import { type Page, expect } from '@playwright/test';
import { openAs, test } from './test.ts';

const write = async (page: Page, name: string, text: string) => {
  await page.getByRole('textbox', { name }).click();
  await expect(page.getByRole('textbox', { name })).toBeFocused();
  await page.keyboard.type(text);
};
for (const [type, fill] of [
  ['Announcement', (page: Page) => write(page, 'Headline', 'Early dismissal on Friday')],
  ['SMS', (page: Page) => write(page, 'SMS Message', 'Buses leave at 1:25')],
  [
    'Post',
    async (page: Page) => {
      await page
        .locator('input[type=file]')
        .first()
        .setInputFiles('/work/shared/design/mockups/png/home-phone.png');
      await write(page, 'Headline', 'Seedling sale on Friday');
      await write(page, 'Share your thoughts', 'The garden club has grown more tomatoes');
    },
  ],
  [
    'Full graphic',
    async (page: Page) => {
      await page
        .locator('input[type=file]')
        .first()
        .setInputFiles('/work/shared/design/mockups/png/home-phone.png');
    },
  ],
] as const)
  test(`look ${type} ${type === 'Post' ? '@phone' : ''}`, async ({ page, isMobile }) => {
    const shot = (name: string) =>
      page.screenshot({ path: `/tmp/cmp/${isMobile ? 'p' : 'd'}-${type}-${name}.png` });
    page.on('console', m => {
      if (m.type() === 'error') console.log(m.text());
    });
    await openAs(page, 'helen.marchetti@mapleridge.example', '/home');
    await page.getByRole('button', { name: 'Add post' }).click();
    await page.getByRole('menuitem', { name: type, exact: true }).click();
    await fill(page);
    await shot('form');
    await page.getByRole('button', { name: 'Preview' }).click({ timeout: 10000 });
    await expect(page.getByRole('heading', { name: 'Preview' })).toBeVisible();
    await page.waitForTimeout(1000);
    await shot('preview');
    await page
      .getByRole('button', { name: 'Publish', exact: true })
      .first()
      .click({ timeout: 10000 });
    await page.waitForTimeout(700);
    await shot('published');
    await page.waitForTimeout(3000);
    await shot('feed');
  });
