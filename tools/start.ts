// Runs the local platform and the client; both follow changes of their code.
import { type ChildProcess, spawn } from 'node:child_process';
import { type AddressInfo, createServer } from 'node:net';
import { DEMO_KIOSK_PIN, DEMO_PASSWORD } from '../apps/local-platform/src/session/accounts.ts';
import { demoAccounts } from '../apps/local-platform/src/session/demo-accounts.ts';

const platformPort = await freePort(4300);
const clientPort = await freePort(4200);
const address = `http://localhost:${clientPort}`;

const platform = run('node --watch apps/local-platform/src/main.ts', 'inherit', {
  PORT: `${platformPort}`,
});
console.log('Building the client…');
// The build's standard output is a table of all chunks. Errors and warnings still appear.
const client = run(`ng serve --port ${clientPort}`, 'ignore', {
  LOCAL_PLATFORM: `http://localhost:${platformPort}`,
  // If this is set, the development server prefers it to `--port`.
  PORT: `${clientPort}`,
  // Editors and `npm run check` report type errors. Checking them here would double the build time.
  NG_BUILD_TYPE_CHECK: 'false',
});
process.once('SIGTERM', () => stop(0)).once('SIGINT', () => stop(0));
platform.once('exit', () => stop(1));
client.once('exit', () => stop(1));

while (!(await fetch(address).catch(() => undefined))?.ok) {
  await new Promise(resolve => setTimeout(resolve, 200));
}
console.log(`
  Sorla runs at ${address}
  Sign in with the password "${DEMO_PASSWORD}" as
${demoAccounts().join('\n')}
  Staff set up a kiosk with the PIN ${DEMO_KIOSK_PIN}.
  Codes, PINs and links that the backend sends: ${address}/local-platform/outbox
  Failures and delays to try out: ${address}/local-platform/switches
  Today's passes, check-ins and FlexTime are made at the start: restart for a fresh school day.
`);

function run(
  command: string,
  stdout: 'inherit' | 'ignore',
  env: Record<string, string>,
): ChildProcess {
  const [program = '', ...args] = command.split(' ');
  return spawn(program, args, {
    stdio: ['ignore', stdout, 'inherit'],
    env: { ...process.env, ...env },
  });
}

function stop(exitCode: number): void {
  platform.kill();
  client.kill();
  process.exit(exitCode);
}

/** Returns the wanted port, or another free one if it is taken. */
function freePort(wanted: number): Promise<number> {
  return new Promise(resolve => {
    const probe = createServer().once('error', () => resolve(freePort(0)));
    probe.listen(wanted, 'localhost', () => {
      const { port } = probe.address() as AddressInfo;
      probe.close(() => resolve(port));
    });
  });
}
