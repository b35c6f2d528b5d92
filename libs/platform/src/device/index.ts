export { AppRuntimeService, type DeviceInfo, type MobilePlatform } from './app-runtime-service.ts';
export { phoneShell } from './phone-shell.ts';
