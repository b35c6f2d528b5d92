export { KioskDisclaimerService } from './kiosk-disclaimer-service.ts';
export { KioskPermissionsService } from './kiosk-permissions-service.ts';
export { KioskPinService } from './kiosk-pin-service.ts';
export { KioskStorage } from './kiosk-storage.ts';
