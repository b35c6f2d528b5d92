export { AppConfigService } from './app-config-service.ts';
export { AppCountryService } from './app-country-service.ts';
export { AppCountry, type CountryAppUrlsEntry } from './app-country.ts';
/** @public */
export {
  ENVIRONMENT_CONFIG,
  type EnvironmentConfig,
  loadConfigJson,
} from './environment-config.ts';
export {
  type SsoSessionState,
  getSessionState,
  isRosterStreamSsoEnabled,
  removeSessionState,
  setRosterStreamSsoEnabled,
  setSessionState,
} from './roster-stream-sso-flags.ts';
