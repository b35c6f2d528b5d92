import { type Locator, expect } from '@playwright/test';
import { accounts } from '../apps/local-platform/src/session/accounts.ts';
import { openAs, test } from './test.ts';

const HELEN = 'helen.marchetti@mapleridge.example';
const CLARA = 'clara.whitlock@mapleridge.example';
const THEO = 'theo.lindqvist@mapleridge.example';

/** The lower one may lie above the page, and would then cover the upper one. */
async function expectAbove(upper: Locator, lower: Locator): Promise<void> {
  await expect(async () => {
    const [above, below] = [(await upper.boundingBox())!, (await lower.boundingBox())!];
    expect(above.y + above.height).toBeLessThanOrEqual(below.y);
  }).toPass();
}

test.describe('on a phone on its side', () => {
  test.use({ viewport: { width: 844, height: 390 } });

  test('the navigation scrolls away, and the buttons of pages and dialogs stay', async ({
    page,
  }) => {
    await openAs(page, CLARA, '/hall-pass/dashboard');
    const modules = page.getByRole('navigation', { name: 'Modules' });
    await expect(modules).toBeInViewport();
    const approve = page.getByRole('button', { name: 'Approve', exact: true });
    await approve.first().scrollIntoViewIfNeeded();
    await page.locator('main').evaluate(main => main.scrollTo({ top: main.scrollHeight }));
    await expect(modules).not.toBeInViewport();
    await expect(page.getByRole('button', { name: 'Assign hall pass' })).toBeInViewport();

    await approve.first().click();
    const dialog = page.getByRole('alertdialog').or(page.getByRole('dialog'));
    await expect(dialog.getByRole('button', { name: 'Approve' })).toBeInViewport({ ratio: 1 });
  });

  test('the welcome tour goes on without scrolling', async ({ page, platform }) => {
    accounts(platform.regions[0]!).accountOf('helen-marchetti').seenScreens.clear();
    await openAs(page, HELEN, '/home/feed');
    const next = page.getByRole('button', { name: 'Next', exact: true });
    for (const title of ['Welcome to your Sorla', 'Share Your Join Code']) {
      await expect(page.getByRole('heading', { name: title })).toBeInViewport({ ratio: 1 });
      await next.click();
    }
    // This step has the longest text.
    await expect(page.getByText('Check this first or test')).toBeInViewport({ ratio: 1 });
    await expect(next).toBeInViewport({ ratio: 1 });
  });

  test('an ID shows its barcode', async ({ page }) => {
    await openAs(page, THEO, '/tools/schedule(o:view-id)');
    await expect(page.getByRole('img', { name: 'Barcode' })).toBeInViewport({ ratio: 1 });
  });
});

test.describe('on a small phone', () => {
  test.use({ viewport: { width: 390, height: 664 } });

  test('the field for a comment is in view before the comments are', async ({ page }) => {
    await openAs(page, THEO, '/home(o:view/new-beds)');
    await expect(page.getByRole('button', { name: 'Post', exact: true })).toBeInViewport();
  });

  test('a message covers neither the last pass nor the main button', async ({ page }) => {
    await openAs(page, CLARA, '/hall-pass/dashboard');
    await page.getByRole('button', { name: 'End', exact: true }).first().click();
    await page.getByRole('button', { name: 'End Pass', exact: true }).click();
    const message = page.getByText('Hall pass ended successfully');
    await expect(message).toBeVisible();
    await page.locator('main').evaluate(main => main.scrollTo({ top: main.scrollHeight }));
    await expect(page.getByRole('button', { name: 'Assign hall pass' })).toBeInViewport();
    const topOf = async (shown: Locator) => (await shown.boundingBox())!.y;
    const top = await topOf(message);
    expect(await topOf(page.getByText('Total passes'))).toBeLessThan(top - 20);
    expect(await topOf(page.getByRole('button', { name: 'Assign hall pass' }))).toBeGreaterThan(
      top,
    );
  });

  test('the action that was chosen last is in view before it is assigned', async ({ page }) => {
    await openAs(page, CLARA, '/tools');
    await page
      .getByRole('button', { name: /English 6/ })
      .first()
      .click();
    await page.getByRole('button', { name: 'Rania Almeida', exact: true }).click();
    const next = page.getByRole('button', { name: 'Next', exact: true });
    await next.click();
    await page.getByRole('combobox', { name: 'Action category' }).click();
    await page.getByRole('option', { name: 'Hall pass' }).click();
    const action = page.getByRole('button', { name: 'Main office' });
    await action.click();
    await page.getByRole('button', { name: 'Back to the students' }).click();
    await next.click();
    await expect(action).toHaveAttribute('aria-pressed', 'true');
    await expectAbove(action, page.locator('sl-tt-assignment-footer'));
  });

  test('an open keyboard leaves the note of a dialog in view', async ({ page }) => {
    await openAs(page, CLARA, '/hall-pass/dashboard');
    await page.getByRole('button', { name: 'Deny', exact: true }).first().click();
    const note = page.getByLabel('Note (optional)');
    await note.click();
    await page.setViewportSize({ width: 390, height: 330 });
    await page.keyboard.type('Wait');
    await expectAbove(note, page.getByRole('button', { name: 'Deny Pass' }));
  });

  for (const [path, row, names] of [
    ['/behaviors/reports/pbis_cons_history', 'Amara Okonkwo', ['Mark complete', 'Archive']],
    ['/people/user-lists', 'Art 6, period 1', ['Remove from homerooms']],
  ] as const) {
    test(`all buttons for the selected rows of ${path} are in view`, async ({ page }) => {
      await openAs(page, HELEN, path);
      await page
        .getByRole('checkbox', { name: `Select ${row}` })
        .first()
        .click();
      const actions = page.getByRole('toolbar', { name: 'Actions' });
      for (const name of names) {
        await expect(actions.getByRole('button', { name })).toBeInViewport({ ratio: 1 });
      }
    });
  }

  test('pressing the upper part of a card unfolds and folds it', async ({ page }) => {
    await openAs(page, HELEN, '/hall-pass/reports/hall_pass_history');
    const card = page.getByRole('row').filter({ hasText: 'Noor Al-Sayed' }).first();
    const edit = card.getByRole('button', { name: 'Edit' });
    await card.getByRole('checkbox').click();
    await expect(edit).toBeHidden();
    await card.getByText('Noor Al-Sayed').click();
    await expect(edit).toBeVisible();
    await card.getByText('Clara Whitlock').click();
    await expect(edit).toBeVisible();
    await card.getByText('Scheduled').click();
    await expect(edit).toBeHidden();
  });
});

test.describe('with large text on a small phone', () => {
  test.use({ viewport: { width: 360, height: 740 } });
  test.beforeEach(async ({ page }) => {
    const browser = await page.context().newCDPSession(page);
    await browser.send('Page.setFontSizes', { fontSizes: { standard: 24 } });
  });

  for (const path of [
    '/people',
    '/hall-pass/reports',
    '/hall-pass/settings',
    '/tools/preferences',
  ]) {
    test(`${path} fits the screen`, async ({ page }) => {
      await openAs(page, HELEN, path);
      const main = page.locator('main');
      await expect(main.locator('sl-toggle-group, sl-setting-group').first()).toBeVisible();
      const overflow = () =>
        main.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth);
      expect(await overflow()).toBe(0);
    });
  }

  test('whole buttons are in view', async ({ page }) => {
    await openAs(page, HELEN, '/');
    for (const [path, name] of [
      ['/events', 'Go To Today'],
      ['/tools/points', 'Export'],
      ['/hall-pass/types', 'Edit'],
      ['/people(o:people/update/theo-lindqvist)', 'Archive'],
    ] as const) {
      await page.goto(path);
      const button = page.getByRole('button', { name, exact: true }).first();
      await button.scrollIntoViewIfNeeded();
      await expect(button).toBeInViewport({ ratio: 1 });
    }
  });
});
