export { eachInSteps } from './each-in-steps.ts';
