export { type PolicyConfig, contentSecurityPolicy } from './content-security-policy.ts';
