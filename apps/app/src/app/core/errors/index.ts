export { ErrorHandlerService } from './error-handler-service.ts';
export { ErrorReporterService } from './error-reporter-service.ts';
