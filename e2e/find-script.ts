import { readFileSync, readdirSync } from 'node:fs';

const CLIENT = 'dist/browser/';

/**
 * Returns a pattern for the URL of the client's script that contains this text. The scripts have
 * other names after `npm run build` than after `npm run build:quick`.
 */
export function findScript(text: string): string {
  const scripts = readdirSync(CLIENT).filter(name => name.endsWith('.js'));
  const script = scripts.find(name => readFileSync(CLIENT + name, 'utf8').includes(text));
  if (!script) throw new Error(`No script contains "${text}"`);
  return `**/${script}`;
}
