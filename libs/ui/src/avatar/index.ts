export { SlAvatarClusterComponent } from './sl-avatar-cluster-component.ts';
export { SlAvatarComponent } from './sl-avatar-component.ts';
