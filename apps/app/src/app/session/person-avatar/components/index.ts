export { SlPersonAvatarComponent } from '../sl-person-avatar-component.ts';
