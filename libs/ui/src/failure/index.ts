export { FailureMessages } from './failure-messages.ts';
export { canRetry, failureReason, withReason } from './failure-reason.ts';
export { FailureService } from './failure-service.ts';
export { type CallRunner, injectCallRunner } from './inject-call-runner.ts';
export { ServerError } from './server-error.ts';
