import { globSync } from 'node:fs';
import { pathToFileURL } from 'node:url';
import { join } from 'node:path';
import { type PlatformService, isPlatformService } from './platform-service.ts';

/** Imports every file of every topic folder and returns the services that they export. */
export async function loadServices(): Promise<PlatformService[]> {
  const cwd = import.meta.dirname;
  const files = globSync('*/**/*.ts', { cwd, exclude: ['**/*.test.ts', '**/testing/**'] });
  const modules = await Promise.all(
    files.sort().map(file => import(pathToFileURL(join(cwd, file)).href) as Promise<object>),
  );
  return [...new Set(modules.flatMap(module => Object.values(module).filter(isPlatformService)))];
}
