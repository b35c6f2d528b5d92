import { readdir } from 'node:fs/promises';
import { join } from 'node:path';
import type { PlatformService } from './platform-service.ts';

/** Every file in "services" offers one service; none needs to be named elsewhere. */
export async function loadServices(): Promise<PlatformService[]> {
  const files = await readdir(join(import.meta.dirname, 'services'));
  const modules = files
    .filter(file => !file.endsWith('.test.ts'))
    .map(file => import(`./services/${file}`) as Promise<Record<string, PlatformService>>);
  return (await Promise.all(modules)).flatMap(module => Object.values(module));
}
