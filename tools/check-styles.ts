// Reports CSS variables that are read but never set, for example after a typing error. A rule that
// reads such a variable has no effect.
import { globSync, readFileSync } from 'node:fs';

const READ = /var\(\s*(--[\w-]+)\s*[,)]/g;
/** Wherever else a name appears, it is set: in a style sheet, a template or the code. */
const SET = /(?<!var\(\s*)--[\w-]+/g;

const files = globSync('{apps,libs}/**/*.{css,scss,ts,html}').map(
  file => [file, readFileSync(file, 'utf8')] as const,
);
const known = new Set(files.flatMap(([, text]) => text.match(SET) ?? []));

for (const [file, text] of files) {
  for (const [, name = ''] of text.matchAll(READ)) {
    if (known.has(name)) continue;
    console.error(`${file}: ${name} is set nowhere`);
    process.exitCode = 1;
  }
}
