import { type Page, expect } from '@playwright/test';
import { contentStore } from '../apps/local-platform/src/content/content-store.ts';
import type { Platform } from '../apps/local-platform/src/start-platform.ts';

export const composer = (page: Page) => page.getByRole('dialog');
export const button = (page: Page, name: string) =>
  composer(page).getByRole('button', { name, exact: true });
export const card = (page: Page, text: string) =>
  page.getByRole('article').filter({ hasText: text });

/** Replaces the content of a field. Editors load their code when they are shown. */
export async function write(page: Page, name: string | RegExp, text: string): Promise<void> {
  const field = composer(page).getByRole('textbox', { name });
  await expect(field).toBeEditable();
  await expect(async () => {
    await field.click();
    await expect(field).toBeFocused({ timeout: 500 });
  }).toPass();
  await page.keyboard.press('ControlOrMeta+a');
  await page.keyboard.type(text);
}

export async function startWriting(page: Page, type: string): Promise<void> {
  await page.getByRole('button', { name: 'Add post' }).click();
  await page.getByRole('menuitem', { name: type, exact: true }).click();
}

export async function preview(page: Page): Promise<void> {
  await button(page, 'Preview').click();
  await expect(page.getByRole('heading', { name: 'Preview', exact: true })).toBeVisible();
}

/** Lets a day of an event last all day. Its panel is open. */
export async function chooseAllDay(page: Page, title: string, date: string): Promise<void> {
  const panel = composer(page).getByRole('group').filter({ hasText: title });
  await panel.getByRole('checkbox', { name: 'All-day' }).check();
  await panel.getByRole('combobox', { name: 'Start date' }).click();
  await page
    .getByRole('dialog', { name: 'Start date' })
    .getByRole('button', { name: `${date},` })
    .click();
}

/** Writes an event that lasts all day on these dates, such as "May 20". */
export async function writeEvent(page: Page, title: string, dates: readonly string[]) {
  await write(page, 'Event title', title);
  await composer(page).getByRole('combobox', { name: 'Select a category' }).click();
  await page.getByRole('option', { name: 'Arts and music' }).click();
  const banners = composer(page).locator('sl-banner-select2 sl-virtual-feed');
  await banners.getByRole('button').first().click();
  for (const [index, date] of dates.entries()) {
    if (index) await button(page, 'Additional day').click();
    await chooseAllDay(page, `Day ${index + 1}`, date);
  }
}

/**
 * Publishes and waits until the composer has closed. There are two buttons, above and below the
 * options.
 */
export async function publish(page: Page, name = 'Publish'): Promise<void> {
  await button(page, name).first().click();
  await expect(composer(page)).toHaveCount(0);
}

export async function edit(page: Page, text: string): Promise<void> {
  await card(page, text).getByRole('button', { name: 'Options' }).first().click();
  const actions = page.getByRole('dialog', { name: 'Actions' });
  await actions.getByRole('button', { name: 'Edit', exact: true }).click();
}

export const schoolOf = (platform: Platform) =>
  platform.regions.find(({ country }) => country === 'USA')!.schools[0]!;
export const written = (platform: Platform, text: string) =>
  [...contentStore(schoolOf(platform)).contents.values()].filter(({ data }) =>
    JSON.stringify(data, (_, value: unknown) => (typeof value === 'bigint' ? 0 : value)).includes(
      text,
    ),
  );
