import { execSync } from 'node:child_process';
import packedChromium from '@sparticuz/chromium';

/** The browser of $CHROMIUM_PATH, else one that is installed, else the one from npm. */
export function findChromium(): string | Promise<string> {
  const search = 'command -v chromium google-chrome chrome || true';
  const installed = execSync(search, { encoding: 'utf8' }).split('\n');
  const found = [process.env['CHROMIUM_PATH'], ...installed].find(Boolean);
  return found ?? packedChromium.executablePath();
}
