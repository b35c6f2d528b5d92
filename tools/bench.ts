// Prints the figures behind the performance budgets. It is not a test and never fails.
import { chromium } from '@playwright/test';
import { startPlatform } from '../apps/local-platform/src/start-platform.ts';
import { measureDecoding } from './bench/measure-decoding.ts';
import { measureFirstPage } from './bench/measure-first-page.ts';
import { buildListsPage, measureLists } from './bench/measure-lists.ts';
import { measureAddress, measureNextPages } from './bench/measure-next-page.ts';
import { measureSignedInPage } from './bench/measure-signed-in-page.ts';
import { findChromium } from './find-chromium.ts';

const RUNS = 5;

const platform = await startPlatform(0);
const browser = await chromium.launch({ executablePath: await findChromium() });

console.log('\nThe sign-in page, on a processor slowed four times at 10 Mbit/s and 40 ms');
print(await median(() => measureFirstPage(browser, platform.url)));
console.log('\nThe feed of a signed-in teacher, on a slowed phone at 1.6 Mbit/s and 150 ms');
print(await median(() => measureSignedInPage(browser, platform.url)));
console.log('\nThe next page of an owner, at the same speed on a laptop, one run');
print(await measureNextPages(browser, platform.url));
print(await measureAddress(browser, platform.url));
console.log('\nDecoding an answer of 5,000 rows, the first time, on this processor');
print(await median(measureDecoding));
console.log('\nLong lists on a phone, on a processor slowed four times');
const listsPage = buildListsPage();
print(await median(() => measureLists(browser, listsPage)));

await browser.close();
platform.close();

type Figures = Record<string, number>;

/** Takes the median of each figure, so that one slow run does not distort it. */
async function median(measure: () => Figures | Promise<Figures>): Promise<Figures> {
  const runs: Figures[] = [];
  while (runs.length < RUNS) runs.push(await measure());
  return Object.fromEntries(
    Object.keys(runs[0]!).map(name => {
      const sorted = runs.map(run => run[name]!).sort((a, b) => a - b);
      return [name, sorted[Math.floor(RUNS / 2)]!];
    }),
  );
}

function print(figures: Figures): void {
  for (const [name, value] of Object.entries(figures)) {
    console.log(`  ${value.toFixed(value < 10 ? 1 : 0).padStart(6)} ${name}`);
  }
}
