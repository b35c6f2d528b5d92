export { AppRateService } from './app-rate-service.ts';
