export { SelfCheckinService } from './self-checkin/self-checkin-service.ts';
