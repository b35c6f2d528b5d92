import { globSync, readFileSync } from 'node:fs';
import { posix } from 'node:path';

/** For each folder, the other folders that it imports. */
export type FolderGraph = ReadonlyMap<string, ReadonlySet<string>>;

/** Tests and their helpers may put together whatever they need. */
export const TEST_CODE = String.raw`\.test\.ts$|/testing/`;

const IMPORT = /(?:from |import |import\()\s*'([.#][^']+)'/g;
const { imports } = JSON.parse(readFileSync('package.json', 'utf8')) as {
  imports: Record<string, string>;
};

/**
 * Reads the imports between the folders below `root`. The first group of `folderPattern` is the folder
 * that a file belongs to; files that don't match are left out.
 */
export function readFolderGraph(root: string, folderPattern: string): FolderGraph {
  const folderOf = (path: string) => new RegExp(folderPattern).exec(path)?.[1];
  const graph = new Map<string, Set<string>>();
  for (const file of globSync(`${root}/**/*.ts`).map(path => path.replaceAll('\\', '/'))) {
    const folder = folderOf(file);
    if (!folder || new RegExp(TEST_CODE).test(file)) continue;
    const targets = graph.get(folder) ?? new Set();
    graph.set(folder, targets);
    for (const [, specifier] of readFileSync(file, 'utf8').matchAll(IMPORT)) {
      const target = folderOf(resolve(file, specifier!));
      if (target && target !== folder) targets.add(target);
    }
  }
  return graph;
}

function resolve(file: string, specifier: string): string {
  if (specifier.startsWith('.')) return posix.join(posix.dirname(file), specifier);
  const [alias, ...rest] = specifier.split('/');
  return posix.normalize(imports[`${alias}/*.ts`]?.replace('*.ts', rest.join('/')) ?? specifier);
}

/** Every folder that `start` imports, directly or not. */
export function reachableFrom(graph: FolderGraph, start: string): ReadonlySet<string> {
  const found = new Set(graph.get(start));
  for (const folder of found) graph.get(folder)?.forEach(next => found.add(next));
  return found;
}

/** The imports that are part of a circle, as pairs of importer and imported. */
export function findCircularImports(graph: FolderGraph): (readonly [string, string])[] {
  return [...graph].flatMap(([from, targets]) =>
    [...targets].filter(to => reachableFrom(graph, to).has(from)).map(to => [from, to] as const),
  );
}
