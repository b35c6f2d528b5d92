import { expect } from '@playwright/test';
import { openAs, test } from './test.ts';

test('people sign in and see all colors in a browser that lacks newer functions', async ({
  page,
}) => {
  await page.addInitScript(() => {
    Reflect.deleteProperty(AbortSignal, 'any');
    Reflect.deleteProperty(URL, 'canParse');
    for (const name of ['popover', 'showPopover', 'hidePopover', 'togglePopover'])
      Reflect.deleteProperty(HTMLElement.prototype, name);
  });
  // The browser takes the name for one that it doesn't know.
  await page.route(/\.(js|css)$/, async route => {
    const response = await route.fetch();
    const body = (await response.text()).replaceAll('light-dark(', 'unknown(');
    await route.fulfill({ response, body });
  });
  await openAs(page, 'clara.whitlock@mapleridge.example', '/home/feed');

  const inks = () =>
    page.evaluate(() =>
      ['', 'scheme-light', 'scheme-dark'].map(scheme => {
        const probe = document.createElement('p');
        probe.className = scheme;
        probe.style.color = 'var(--sl-text)';
        document.body.append(probe);
        const { color } = getComputedStyle(probe);
        probe.remove();
        return color;
      }),
    );
  const [dark, light] = ['rgb(20, 38, 59)', 'rgb(232, 238, 245)'];
  expect(await inks()).toEqual([dark, dark, light]);
  await page.emulateMedia({ colorScheme: 'dark' });
  expect(await inks()).toEqual([light, dark, light]);
  // The application may still be loading scripts ahead.
  await page.unrouteAll({ behavior: 'ignoreErrors' });
});

test('a browser that can’t read the code asks for an update', async ({ page, allowedFaults }) => {
  allowedFaults.push(/Uncaught/);
  await page.route('**/main-*.js', route =>
    route.fulfill({ contentType: 'text/javascript', body: 'const from the future = 1;' }),
  );
  await page.goto('/');
  await expect(page.getByRole('alert')).toHaveText('Please update your browser');
});
