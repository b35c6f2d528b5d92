export { AccountService } from './account-service.ts';
export { type AuthResult, NOT_SIGNED_IN } from './auth-result.ts';
export { AuthService } from './auth-service.ts';
export { RosterStreamSsoService } from './roster-stream-sso-service.ts';
export { SsoService } from './sso-service.ts';
export { validateState } from './sso-state.ts';
