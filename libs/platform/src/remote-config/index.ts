export { HostedRemoteConfig } from './hosted-remote-config.ts';
export { RemoteConfig } from './remote-config.ts';
