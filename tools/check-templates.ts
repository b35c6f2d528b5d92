// Reports what only Angular's compiler finds: type errors in templates and misused decorators.
// `ngc` would check all the TypeScript again, which the linter has done in a fraction of the time.
// Usage: check-templates.ts [changed file...]. Defaults to all files.
import {
  NgtscProgram,
  OptimizeFor,
  createCompilerHost,
  formatDiagnostics,
  readConfiguration,
} from '@angular/compiler-cli';
import { readFileSync } from 'node:fs';
import { resolve } from 'node:path';
import ts from 'typescript';

const DECORATOR = /^@(Component|Directive|Injectable|Pipe|Service)\(/m;

const { options, rootNames } = readConfiguration('tsconfig.json');
const changed = new Set(process.argv.slice(2).map(file => resolve(file.replace(/\.\w+$/, '.ts'))));
const resolutions = ts.createModuleResolutionCache(process.cwd(), name => name, options);

const files = rootNames
  .filter(file => DECORATOR.test(readFileSync(file, 'utf8')))
  .filter(file => changed.size === 0 || changed.has(file) || importsChangedFile(file));

if (files.length > 0) {
  const host = createCompilerHost({ options });
  host.jsDocParsingMode = ts.JSDocParsingMode.ParseForTypeErrors;
  const program = new NgtscProgram(files, options, host);
  await program.compiler.analyzeAsync();
  const diagnostics = files.flatMap(file =>
    program.compiler.getDiagnosticsForFile(
      program.getTsProgram().getSourceFile(file)!,
      OptimizeFor.WholeProgram,
    ),
  );
  if (diagnostics.length > 0) {
    console.error(formatDiagnostics(diagnostics));
    process.exitCode = 1;
  }
}

/** Counts direct imports only. The full check covers indirect effects. */
function importsChangedFile(file: string): boolean {
  return ts.preProcessFile(readFileSync(file, 'utf8')).importedFiles.some(({ fileName }) => {
    const target = ts.resolveModuleName(fileName, file, options, ts.sys, resolutions).resolvedModule
      ?.resolvedFileName;
    return !!target && changed.has(target);
  });
}
