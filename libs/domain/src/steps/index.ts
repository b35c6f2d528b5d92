export { eachInSteps } from './each-in-steps.ts';
export { inParts } from './in-parts.ts';
