/** @public */
export { dateRangeQuerySchema } from './query-param-parsers.ts';
export { QueryParamService } from './query-param-service.ts';
