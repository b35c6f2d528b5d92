export {
  ENVIRONMENT_CONFIG,
  type EnvironmentConfig,
  loadConfigJson,
} from './config/environment-config.ts';
export { SlErrorHandler } from './sl-error-handler.ts';
