export { FirstPage } from './first-page.ts';
export { injectWhenNeeded } from './inject-when-needed.ts';
export { installScriptPolicy } from './install-script-policy.ts';
