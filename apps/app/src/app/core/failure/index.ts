export { failureReason, withReason } from './failure-reason.ts';
