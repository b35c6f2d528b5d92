import { expect } from '@playwright/test';
import { findChromium } from '../tools/find-chromium.ts';
import { openAs, test } from './test.ts';

const TEACHER = 'clara.whitlock@mapleridge.example';

test.use({
  launchOptions: {
    executablePath: await findChromium(),
    // The browser's font size "Very large".
    args: ['--blink-settings=defaultFontSize=24'],
  },
});

test('very large text leaves room for the names of people and classes', async ({ page }) => {
  await openAs(page, TEACHER, '/hall-pass/dashboard');
  const isWhole = (element: HTMLElement) => element.scrollWidth <= element.clientWidth;
  const person = page.getByRole('cell', { name: 'Theo Lindqvist' });
  await expect(person).toBeVisible();
  expect(await person.evaluate(isWhole)).toBe(true);

  await page.goto('/tools/my-tools');
  const lesson = page.locator('b', { hasText: 'English 6' }).first();
  await expect(lesson).toBeVisible();
  expect(await lesson.evaluate(isWhole)).toBe(true);
});

test('high contrast shows fields, the focus and what is chosen', async ({ page }) => {
  await page.emulateMedia({ forcedColors: 'active' });
  await openAs(page, TEACHER, '/hall-pass/dashboard');
  await expect(page.getByRole('radio', { name: 'My passes' })).toBeChecked();
  const [white, chosen] = [/^rgba?\(255, 255, 255/, page.getByText('My passes', { exact: true })];
  await expect(page.getByText('All passes', { exact: true })).toHaveCSS('background-color', white);
  await expect(chosen).not.toHaveCSS('background-color', white);

  const search = page.getByLabel('Search students or staff');
  const box = page.locator('.box', { has: search });
  await expect(box).toHaveCSS('outline', /solid 1px/);
  await search.focus();
  await expect(box).toHaveCSS('outline', /solid 3px/);
});
