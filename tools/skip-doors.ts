// Preloaded by the production build. The bundler puts everything that a door (`index.ts`) exports into the
// chunks of everybody who imports one thing from it, so imports from doors become imports of the files behind.
import { existsSync, readFileSync } from 'node:fs';
import { dirname, relative, resolve } from 'node:path';
import ts from 'typescript';

const packageJson = JSON.parse(readFileSync('package.json', 'utf8')) as {
  readonly imports: Readonly<Record<string, string>>;
};
/** The start of an import's path, and what stands before and after the rest of it in the door's path. */
const ALIASES = Object.entries(packageJson.imports)
  .filter(([, path]) => path.endsWith('/index.ts'))
  .map(([alias, path]) => [alias.slice(0, -1), path.split('*')] as const);

const IMPORTS = /^import \{([^}]*)\} from '([^']+)';/gm;
const EXPORTS = /^export \{([^}]*)\} from '([^']+)';/gm;

interface Origin {
  readonly file: string;
  readonly name: string;
}

const doors = new Map<string, ReadonlyMap<string, Origin>>();

/** Where the exports of a door come from. */
function readDoor(door: string): ReadonlyMap<string, Origin> {
  const known = doors.get(door);
  if (known) return known;
  const origins = new Map<string, Origin>();
  for (const [, names, path] of readFileSync(door, 'utf8').matchAll(EXPORTS)) {
    for (const { name, alias } of parseNames(names!)) {
      const file = findDoor(door, path!) ?? resolve(dirname(door), path!);
      origins.set(alias, findOrigin({ file, name }));
    }
  }
  doors.set(door, origins);
  return origins;
}

const findOrigin = (origin: Origin): Origin =>
  (origin.file.endsWith('/index.ts') ? readDoor(origin.file).get(origin.name) : undefined) ??
  origin;

function parseNames(names: string) {
  return names
    .split(',')
    .map(text => text.trim())
    .filter(Boolean)
    .map(text => {
      const [, type = '', name, alias] = /^(type )?(\w+)(?: as (\w+))?$/.exec(text)!;
      return { type, name: name!, alias: alias ?? name! };
    });
}

function findDoor(importer: string, path: string): string | undefined {
  for (const [prefix, [before, after]] of ALIASES) {
    if (path.startsWith(prefix)) return resolve(before! + path.slice(prefix.length) + after!);
  }
  return path.endsWith('/index.ts') ? resolve(dirname(importer), path) : undefined;
}

function skipDoors(importer: string, code: string): string {
  return code.replace(IMPORTS, (statement, names: string, path: string) => {
    const door = findDoor(importer, path);
    if (!door || !existsSync(door)) return statement;
    const imports = parseNames(names).map(({ type, name, alias }) => {
      const origin = findOrigin({ file: door, name });
      const from = relative(dirname(importer), origin.file);
      const renamed = origin.name === alias ? alias : `${origin.name} as ${alias}`;
      return `import { ${type}${renamed} } from '${from.startsWith('.') ? from : `./${from}`}';`;
    });
    // The lines keep their numbers, for the messages of the compiler.
    return imports.join(' ') + '\n'.repeat(names.split('\n').length - 1);
  });
}

const readFile = ts.sys.readFile.bind(ts.sys);
const isOurs = (path: string) => path.endsWith('.ts') && !/\/node_modules\/|\.d\.ts$/.test(path);
ts.sys.readFile = (path, encoding) => {
  const code = readFile(path, encoding);
  return code && isOurs(path) ? skipDoors(path, code) : code;
};
