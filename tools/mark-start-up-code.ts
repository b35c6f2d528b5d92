// Chromium compiles a function when it is first called, on the main thread. In a script with this mark
// it compiles them all on another thread while the script arrives. The build lets no comment through.
import { globSync, readFileSync, writeFileSync } from 'node:fs';

const MARK = '//# allFunctionsCalledOnLoad\n';

const [main] = globSync('dist/browser/main-*.js');
if (!main) throw new Error('The build has left no main script');
writeFileSync(main, MARK + readFileSync(main, 'utf8'));
