export { SsoErrorCode } from './sso-error-code.ts';
