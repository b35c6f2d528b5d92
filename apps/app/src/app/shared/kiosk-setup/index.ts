/** @public */
export { KioskDisclaimerService } from './kiosk-disclaimer-service.ts';
export { KioskPermissionsService } from './kiosk-permissions-service.ts';
