import packedChromium from '@sparticuz/chromium';

/** The browser of $CHROMIUM_PATH, else the one from npm, with which the tests are known to pass. */
export const findChromium = async (): Promise<string> =>
  process.env['CHROMIUM_PATH'] || packedChromium.executablePath();
