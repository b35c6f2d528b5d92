export { printElement } from './print-element.ts';
