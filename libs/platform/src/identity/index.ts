export { type HostedProject, createIdentity } from './create-identity.ts';
export { Identity } from './identity.ts';
export type { SsoIdentity, SsoProvider, SsoProviderInfo, SsoSignIn } from './sso-sign-in.ts';
export { HOSTED_PROJECT } from './hosted-project.ts';
