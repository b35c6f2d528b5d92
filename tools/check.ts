// Runs the static checks side by side and prints the output of those that fail.
// Usage: npm run check -- [--since main] [step...]. Defaults to all steps on all files.
import { execFileSync, spawn } from 'node:child_process';
import { existsSync } from 'node:fs';
import { resolve } from 'node:path';
import { text } from 'node:stream/consumers';
import { parseArgs } from 'node:util';

interface Step {
  readonly command: string;
  /** With `--since`, the step is skipped unless one of these files has changed. */
  readonly reads: RegExp;
  /** For a command that takes file names: the arguments that select all files. */
  readonly allFiles?: readonly string[];
}

// The caches are not in node_modules, because checkouts may share that folder.
const STEPS: Record<string, Step> = {
  types: { command: 'oxlint --type-check --format unix', reads: /\.(ts|json|proto)$/ },
  templates: {
    command: 'node tools/check-templates.ts',
    reads: /^(apps\/app|libs)\/.*\.(ts|html)$/,
    allFiles: [],
  },
  styles: {
    command: 'node tools/check-styles.ts',
    reads: /^(apps\/app|libs)\/.*\.(css|scss|ts|html)$/,
  },
  angular: {
    command: 'eslint --no-warn-ignored --max-warnings 0 --cache --cache-location .cache/eslint',
    reads: /^(apps|libs)\/.*\.(ts|html)$/,
    allFiles: ['apps', 'libs'],
  },
  format: {
    command: 'prettier --check --ignore-unknown --cache --cache-location .cache/prettier',
    reads: /./,
    allFiles: ['.'],
  },
  proto: { command: 'buf format --diff --exit-code', reads: /\.proto$/ },
  boundaries: { command: 'depcruise apps libs e2e', reads: /\.(ts|js|json)$/ },
  unused: { command: 'knip --cache --cache-location .cache/knip', reads: /\.(ts|js|json)$/ },
};

const ENV = {
  NODE_COMPILE_CACHE: resolve('.cache/node'),
  // More threads would repeat much of each other's work.
  GOMAXPROCS: '2',
  GOGC: '200',
  ...process.env,
};

const { values, positionals } = parseArgs({
  options: { since: { type: 'string' } },
  allowPositionals: true,
});
const changed = values.since === undefined ? undefined : changedFiles(values.since);
const names = positionals.length > 0 ? positionals : Object.keys(STEPS);
const passed = await Promise.all(names.map(run));
process.exitCode = passed.every(Boolean) ? 0 : 1;

async function run(name: string): Promise<boolean> {
  const step = STEPS[name];
  if (!step) throw new Error(`"${name}" is none of the steps: ${Object.keys(STEPS).join(', ')}`);
  const files = changed?.filter(file => step.reads.test(file));
  const fileArgs = step.allFiles ? (files?.filter(existsSync) ?? step.allFiles) : [];
  if (files && (step.allFiles ? fileArgs : files).length === 0) return true;

  const start = performance.now();
  const [program = '', ...args] = step.command.split(' ');
  const child = spawn(program, [...args, ...fileArgs], { env: ENV });
  const [exitCode, ...output] = await Promise.all([
    new Promise((resolve, reject) => child.once('exit', resolve).once('error', reject)),
    text(child.stdout),
    text(child.stderr),
  ]);
  const seconds = Math.round((performance.now() - start) / 1000);
  console.log(exitCode === 0 ? `✓ ${name} (${seconds} s)` : `✗ ${name}\n${output.join('')}`);
  return exitCode === 0;
}

/**
 * The files that this checkout has added, changed or deleted since it branched off, committed or
 * not.
 */
function changedFiles(branch: string): string[] {
  const git = (...args: string[]) => execFileSync('git', args, { encoding: 'utf8' }).split('\0');
  return [
    ...git('diff', '-z', '--name-only', '--merge-base', branch),
    ...git('ls-files', '-z', '--others', '--exclude-standard'),
  ].filter(Boolean);
}
