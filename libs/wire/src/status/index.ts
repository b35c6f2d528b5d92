export { expectOk } from './expect-ok.ts';
