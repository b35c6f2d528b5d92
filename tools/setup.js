// Installs the packages and generates code, each only when something has changed that it depends on.
// It comes before everything else, so any Node has to understand it.
import { execSync } from 'node:child_process';
import { createHash } from 'node:crypto';
import { existsSync, lstatSync, readFileSync, readdirSync, statSync, writeFileSync } from 'node:fs';

const STEPS = [
  {
    title: 'Installing packages',
    command: 'npm install',
    needs: ['package.json', 'package-lock.json'],
    makes: 'node_modules',
  },
  {
    title: 'Generating messages',
    command: 'buf generate',
    needs: ['buf.gen.yaml', 'proto'],
    makes: 'libs/generated-grpc-web',
  },
  {
    title: 'Building icons',
    command: 'node tools/build-icons.ts',
    needs: ['tools/build-icons.ts', 'libs/ui/icons.json'],
    makes: 'apps/app/public/icons.json',
  },
];
/** Stores the inputs with which each command last ran. */
const MEMORY = '.setup.json';
const done = existsSync(MEMORY) ? JSON.parse(readFileSync(MEMORY, 'utf8')) : {};

for (const { title, command, needs, makes } of STEPS) {
  if (existsSync(makes)) {
    if (done[command] === fingerprint(needs)) continue;
    // Linked packages belong to another checkout.
    if (lstatSync(makes).isSymbolicLink()) continue;
  }
  console.log(`${title}…`);
  execSync(command, { stdio: 'inherit' });
  done[command] = fingerprint(needs);
  writeFileSync(MEMORY, JSON.stringify(done));
}

function fingerprint(paths) {
  const files = paths.flatMap(path =>
    statSync(path).isDirectory()
      ? readdirSync(path, { recursive: true }).map(file => `${path}/${file}`)
      : path,
  );
  const hash = createHash('sha256');
  for (const file of files.filter(file => statSync(file).isFile()).sort()) {
    hash.update(file).update(readFileSync(file));
  }
  return hash.digest('hex');
}
