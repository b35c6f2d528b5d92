// By itself, for the session: the other services of this folder need the session in turn.
export { SorlaService } from '../sorla-service.ts';
