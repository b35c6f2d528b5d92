export { FirstPage } from './first-page.ts';
export { injectWhenNeeded } from './inject-when-needed.ts';
