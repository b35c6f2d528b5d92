export { BsPeriodsService } from './bs-periods-service.ts';
export { TermsService } from './terms-service.ts';
